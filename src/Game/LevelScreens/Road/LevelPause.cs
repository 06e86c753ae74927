using Dornapel.Game.App;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens;

/// <summary>The level stands still for its settings, and for the question whether to leave it.</summary>
internal sealed class LevelPause(GameApp app)
{
    public void Follow(LevelVisit visit)
    {
        var (play, button) = (visit.Play, visit.Screen.Settings);
        button.Pressed += SettingsButtonClick;
        visit.Screen.Escaped += () => AskOrExit(visit);
        // Who closes the window once more means it.
        app.MayClose = () => !visit.IsOwn || app.Ui.Panels.OfType<LevelQuitPopup>().Any() || !AskOrExit(visit);
        visit.Life.AtEnd(() => app.MayClose = () => true);

        void SettingsButtonClick()
        {
            if (CanExit(play) && !play.Level.IsUserInterActionLocked)
                app.Ui.Open(new Match3SceneSettingsPanel(app.Ui, app.Audio, button, () => AskOrExit(visit)), visit.Life);
            else button.Begin().Shake(8, 0.3);
        }
    }

    // A lesson is finished or skipped first.
    private static bool CanExit(MyCandyLevelMaster play) =>
        play is { State.Step: PlayStep.Playing, Level.IsOver: false, Lesson.IsAnyTutorialActive: false };

    /// <returns>Whether there is anything to ask.</returns>
    private bool AskOrExit(LevelVisit visit)
    {
        if (!CanExit(visit.Play)) return false;
        app.Ui.Open(new LevelQuitPopup(app, visit.Play, visit.IsOwn), visit.Life);
        return true;
    }
}
