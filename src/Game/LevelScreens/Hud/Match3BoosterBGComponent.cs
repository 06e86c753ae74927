using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Lies behind the whole play screen. Escape, or a press that hits nothing else, deselects the selected booster.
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

    protected override void PressBegins(Touch touch) => TryDeselect();

    protected override bool Take(KeyPress key) => key.Key == Key.Escape && TryDeselect();

    private bool TryDeselect()
    {
        if (play.Lesson.IsAnyTutorialActive || play.Boosters.InLevel.Selected == Match3BoosterType.None) return false;
        play.Boosters.InLevel.Deselect();
        return true;
    }
}
