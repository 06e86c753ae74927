using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Lies behind the whole play screen. A press that hits nothing else, or Escape, puts back the selected booster.
/// </summary>
internal sealed class Match3BoosterBGComponent : Control
{
    private readonly MyCandyLevelMaster play;

    public Match3BoosterBGComponent(MyCandyLevelMaster play)
    {
        this.play = play;
        Name = "Backdrop";
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
    }

    protected override void PressBegins(Touch touch) => PutBack();

    protected override bool Take(KeyPress key) => key.Key == Key.Escape && PutBack();

    private bool PutBack()
    {
        if (play.Lesson.IsAnyTutorialActive || play.Boosters.InLevel.Selected == Match3BoosterType.None) return false;
        play.Boosters.InLevel.Deselect();
        return true;
    }
}
