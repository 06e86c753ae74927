/*
 * Connects the play-time timer to the game: it reads the figures, builds the timer, shows it as an
 * event with a button and a page, and passes on touches and arrivals in the level scene. One timer
 * is shared by the button, the pages and the tester actions, so they work on the same progress.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Rewards for the minutes played since the game was started. Minutes count even before the event is unlocked.</summary>
public sealed class PlayTimeFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_PlayTimeRewardTimer? Timer { get; private set; }

    public void PlugInto(GameApp app)
    {
        // Without the events feature or readable figures nothing is plugged in, and Timer stays
        // null.
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<Vexo_TargetAndRewardSO>() is not { } data) return;
        var timer = new Vexo_PlayTimeRewardTimer(events, data);
        Timer = timer;

        var shown = events.Show(timer, new("Play time", OpenPanel)
        {
            Places = EventPlaces.SideButton | EventPlaces.Entry,
            Button = state => state with
            {
                Face = "minigames/ButtonPlayTime",
                Caption = Vexo_PlayTimeRewardController.TimeToNextStep(app.Ui, timer).ToString(),
            },
        });
        app.Ui.Input.Touched += _ => timer.Touch();
        app.SceneController.Entered.Listen(scene =>
        {
            if (scene == MyScenes.LevelScene) timer.SetUpTimer();
        }, app.Life);
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Reach the next step", timer.IncreaseCurrentStep));
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Start over", timer.OnLoginAndLogout));

        Popup OpenPanel() => new Vexo_PlayTimeRewardController(app.Ui, timer);
    }
}
