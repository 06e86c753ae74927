using Dornapel.Game.App;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens;

/// <summary>Opens the level's settings, and asks before the player leaves the level.</summary>
internal sealed class LevelPause(GameApp app)
{
    public void Follow(LevelVisit visit)
    {
        var play = visit.Play;
        var button = visit.Screen.Settings;
        button.Pressed += SettingsButtonClick;
        visit.Screen.Escaped += () => AskOrExit(visit);
        // Closing the window would lose the life that the play has taken, so the player is asked first.
        app.MayClose = () => MayClose(visit);
        visit.Life.AtEnd(() => app.MayClose = () => true);

        void SettingsButtonClick()
        {
            if (CanExit(play) && !play.Level.IsUserInterActionLocked)
                app.Ui.Open(new Match3SceneSettingsPanel(app.Ui, app.Audio, button, () => AskOrExit(visit)), visit.Life);
            else button.Begin().Shake(8, 0.3);
        }
    }

    // The player has to finish or skip a lesson first.
    private static bool CanExit(MyCandyLevelMaster play) =>
        play is { State.Step: PlayStep.Playing, Level.IsOver: false, Lesson.IsAnyTutorialActive: false };

    /// <summary>
    /// Whether the window may close. If the level is undecided, it asks the player first. Closing the window again, while the question is
    /// on the screen, means yes.
    /// </summary>
    private bool MayClose(LevelVisit visit)
    {
        if (!visit.IsReal || !visit.Play.State.IsUndecided) return true;
        if (app.Ui.Panels.OfType<LevelQuitPopup>().FirstOrDefault() is { } question) return question.HasBeenSeen;
        Ask(visit, endsGame: true);
        return false;
    }

    /// <summary>Asks before the player leaves. Does nothing while the level can't be left.</summary>
    private void AskOrExit(LevelVisit visit)
    {
        if (CanExit(visit.Play)) Ask(visit);
    }

    /// <param name="endsGame">Whether leaving the level also closes the game, because the player has closed the window.</param>
    private void Ask(LevelVisit visit, bool endsGame = false) =>
        app.Ui.Open(new LevelQuitPopup(app, visit.Play, visit.IsReal, endsGame), visit.Life);
}
