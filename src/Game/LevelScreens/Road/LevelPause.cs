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
        // Who closes the window once more means it. A lesson is no reason to lose a life unasked.
        app.MayClose = () => !visit.IsOwn || !IsAtStake(play) || !IsAskedToLeave(visit);
        visit.Life.AtEnd(() => app.MayClose = () => true);

        void SettingsButtonClick()
        {
            if (CanExit(play) && !play.Level.IsUserInterActionLocked)
                app.Ui.Open(new Match3SceneSettingsPanel(app.Ui, app.Audio, button, () => AskOrExit(visit)), visit.Life);
            else button.Begin().Shake(8, 0.3);
        }
    }

    private static bool IsAtStake(MyCandyLevelMaster play) => play is { State.Step: PlayStep.Playing, Level.IsOver: false };

    // A lesson is finished or skipped first.
    private static bool CanExit(MyCandyLevelMaster play) => IsAtStake(play) && !play.Lesson.IsAnyTutorialActive;

    /// <returns>False for whoever is asked already.</returns>
    private bool IsAskedToLeave(LevelVisit visit)
    {
        if (app.Ui.Panels.OfType<LevelQuitPopup>().Any()) return false;
        Ask(visit, endsGame: true);
        return true;
    }

    private void AskOrExit(LevelVisit visit)
    {
        if (CanExit(visit.Play)) Ask(visit);
    }

    /// <param name="endsGame">The player has closed the window: leaving the level closes the game too.</param>
    private void Ask(LevelVisit visit, bool endsGame = false) =>
        app.Ui.Open(new LevelQuitPopup(app, visit.Play, visit.IsOwn, endsGame), visit.Life);
}
