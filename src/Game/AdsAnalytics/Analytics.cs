using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Records how the game is played. Reports are written to two files in the player's folder and never sent anywhere. Nothing is
/// written before <see cref="Start"/>, and an error in a report never reaches its caller.
/// </summary>
public sealed class Analytics
{
    /// <summary>The reports of <see cref="CloudEvent"/> and <see cref="Levels"/>.</summary>
    public AnalyticsService EventReports { get; }

    /// <summary>The reports of <see cref="PlayEvents"/>.</summary>
    public AnalyticsService Progress { get; }

    public CloudEvent CloudEvent { get; }

    public GameAnalyticsManager Levels { get; }

    public PlayEvents PlayEvents { get; }

    public GlobalAnalyticsDataSetter Usage { get; }

    public PlayerExperienceLevelStatsDataCollector Experience { get; }

    public UserSessionEvents Session { get; }

    public StatisticsData Figures { get; private set; } = new();

    private readonly GameRoot game;

    public Analytics(GameRoot game)
    {
        this.game = game;
        EventReports = new(game, "events.jsonl");
        Progress = new(game, "progress.jsonl");
        PlayEvents = new(game, Progress);
        Usage = new(game);
        Session = new(game);
        Experience = new(game, this);
        Levels = new(game, this);
        CloudEvent = new(game, this);
    }

    /// <param name="life">Ends when the game does.</param>
    public void Start(Life life)
    {
        Figures = game.Figures.Read<StatisticsData>() ?? new();
        EventReports.Open(Figures.LargestFileInKB * 1024, life);
        Progress.Open(Figures.LargestFileInKB * 1024, life);
        game.SPrefs.InOneWrite(() =>
        {
            Usage.InitAnalyticsData();
            Experience.Start(life);
            Session.TrackDayAndSession();
        });
        Session.StartSession();
        Usage.Listen(life);
        game.Vexo_GameDelegates.onWatchedAd.Listen(CountWatchedAd, life);
        game.Paused.Listen(Session.PauseSession, life);
        game.Paused.Listen(Experience.ValueTypes.CalculatePlayerTypeIndex, life);
        life.AtEnd(Session.EndSession);
        life.AtEnd(Levels.LogEvent_GamePlayerValueTypeEvent);
    }

    /// <summary>
    /// Counts a watched advertisement. This happens automatically, so call it only for one that counts as watched without being shown.
    /// </summary>
    public void CountWatchedAd()
    {
        Experience.OnAdsWatched();
        Usage.OnAdWatched();
        Levels.LogEvent_WatchAd(game.MyDB.CurrentLevel);
    }
}
