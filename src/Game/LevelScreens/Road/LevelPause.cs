using Dornapel.Game.App;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens;

/// <summary>The level stands still for its settings, and for the question whether to leave it.</summary>
internal sealed class LevelPause(GameApp app)
{
    public void Follow(LevelVisit visit)
    {
        var play = visit.Play;
        var button = visit.Screen.Settings;
        button.Pressed += SettingsButtonClick;
        visit.Screen.Escaped += () => AskOrExit(visit);
        // The life is taken as soon as the level is made, so from then on closing the window costs it.
        app.MayClose = () => !visit.IsOwn || !play.State.IsAtStake || MeansIt(visit);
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

    /// <summary>Asks whoever closes the window. Once he has seen the question, closing it again is an answer.</summary>
    private bool MeansIt(LevelVisit visit)
    {
        if (app.Ui.Panels.OfType<LevelQuitPopup>().FirstOrDefault() is { } question) return question.HasBeenSeen;
        Ask(visit, endsGame: true);
        return false;
    }

    private void AskOrExit(LevelVisit visit)
    {
        if (CanExit(visit.Play)) Ask(visit);
    }

    /// <param name="endsGame">The player has closed the window: leaving the level closes the game too.</param>
    private void Ask(LevelVisit visit, bool endsGame = false) =>
        app.Ui.Open(new LevelQuitPopup(app, visit.Play, visit.IsOwn, endsGame), visit.Life);
}
