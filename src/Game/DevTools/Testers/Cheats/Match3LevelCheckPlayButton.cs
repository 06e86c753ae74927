using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.DevTools;

/// <summary>A play button for testers. It opens the player's current level, unless the testers' list of levels ends before it.</summary>
internal sealed class Match3LevelCheckPlayButton : Row
{
    /// <param name="afterClosing">Wraps an action so that the panel closes first.</param>
    public Match3LevelCheckPlayButton(GameApp app, Bench bench, Func<Action, Action> afterClosing) : base(Gap.None)
    {
        FillsWidth = true;
        var levelNoText = $"Level {app.Levels.Score.GetLevel()}";
        var count = app.Levels.GetMaxLevelCount(CandyLevelTypeEnum.QATeam);
        Put(bench.Strip("ui/Map", count == 0 ? "The testers' list is empty" : "Play from the testers' list",
            bench.Key(levelNoText, "Play", afterClosing(StartMatchLevel), face: "ButtonGreen", width: 150, name: "Testers' level")));

        void StartMatchLevel()
        {
            if (app.Levels.Score.GetLevel() <= count) app.Enter(Door.Level);
            else app.Ui.Open(new ComingSoonLevelPopup(app.Ui));
        }
    }
}
