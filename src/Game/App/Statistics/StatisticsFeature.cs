using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Play;

namespace Dornapel.Game.App;

/// <summary>Starts the statistics, and reports panels, scenes and levels.</summary>
public sealed class StatisticsFeature : IFeature, ILevelListener
{
    /// <summary>The names of the pages in reports, in the order of <see cref="HomePage"/>.</summary>
    private static readonly UiEvents[] Pages =
        [UiEvents.eventsMainTab, UiEvents.teams, UiEvents.home, UiEvents.leadeboard, UiEvents.AreaTab];

    private GameApp app = null!;
    private GameController? stuckReporter;

    private Analytics Analytics => app.Analytics;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        Analytics.Start(app.Life);
        app.Sockets.LevelListeners.Add(this, LevelListenerOrder.Last);
        app.Levels.Entered += Watch;
        app.Ui.PanelOpened.Listen(panel => Analytics.Session.LogScreen($"{panel.ScreenName}_{panel.Parent?.Name}"), app.Life);
        app.SceneController.Entered.Listen(Entered, app.Life);
        app.Home.onTabChanged.Listen(page => Analytics.CloudEvent.UIEvent(Pages[(int)page], SceneName.Home), app.Life);
        app.Sockets.TesterActions.Add(new("Statistics", "Forget the kind of player", Analytics.Experience.ResetData));
        // A player who closes the window during a level may have been stuck.
        app.Life.AtEnd(() => stuckReporter?.FireEvent());
    }

    public void LevelStarted(int level)
    {
        Analytics.Levels.LogEvent_LevelEntry(level);
        Analytics.Experience.OnLevelStart();
        // A new player's first level, which comes before any home screen, is reported under Home all the same.
        var isFirst = app.SceneController.CameFrom == MyScenes.Start;
        Analytics.CloudEvent.UIEvent(UiEvents.gameplayScreen, isFirst ? SceneName.Home : SceneName.Gameplay);
        Analytics.Session.SetLastLevel($"Level {level}");
    }

    public void LevelEnded(LevelOutcome outcome)
    {
        // In the reports, Fail means that the player gave up the level.
        if (outcome.Result == Levels.LevelResultType.Quit) Analytics.PlayEvents.ProgressionEvent(PlayEvents.Fail, outcome.Level);
        if (outcome.IsLost) stuckReporter?.FireEvent();
        stuckReporter = null;
    }

    public void LevelVoided()
    {
        stuckReporter?.FireEvent(isVoided: true);
        stuckReporter = null;
    }

    private void Watch(MyCandyLevelMaster play, int level) => stuckReporter = new(play.Level, level, Analytics.PlayEvents);

    private void Entered(MyScenes scene)
    {
        if (scene != MyScenes.LevelScene) return;
        Analytics.CloudEvent.UIEvent(UiEvents.home, SceneName.Home);
        Analytics.Session.LogScreen("LevelScene");
    }
}
