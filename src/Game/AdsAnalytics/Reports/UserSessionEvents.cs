using System.Globalization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Counts the days of play and the sessions of each day, and logs a summary of this session.</summary>
public sealed partial class UserSessionEvents(GameRoot game)
{
    /// <summary>The name of this session, for example D1_S3 for the third session of the first day.</summary>
    public string sessionUniqueId { get; private set; } = "";

    /// <summary>The number of times that each screen was opened, in the order of the first openings.</summary>
    public OrderedDictionary<string, int> sessionScreenLog { get; } = [];

    private SPrefs Prefs => game.SPrefs;

    private readonly List<string> sessionPauseLog = [];
    private DateTime sessionStartTime;
    private int rewardWatchCount;
    private int interstitialShowCount;
    private int bannerAdCount;
    private int inAppViews;
    private int inAppPurchases;
    private string lastTask = "Task 0";
    private string lastLevel = "Level 0";

    public void LogScreen(string name)
    {
        sessionScreenLog[name] = sessionScreenLog.GetValueOrDefault(name) + 1;
        game.Log.Debug($"Screen/Popup Opened: {name}");
    }

    public void IncrementAdCount(AdType kind)
    {
        if (kind == AdType.RewardedVideo) rewardWatchCount++;
        else if (kind == AdType.Interstitial) interstitialShowCount++;
        else if (kind == AdType.Banner) bannerAdCount++;
    }

    public void LogInAppPurchase() => inAppPurchases++;

    public void SetLastTask(string task) => lastTask = task;

    public void SetLastLevel(string level) => lastLevel = level;

    /// <summary>Counts this session, and a new day if it is the day's first. If the calendar was set back, no new day begins.</summary>
    internal void TrackDayAndSession()
    {
        var today = game.Calendar.Now.Date;
        var text = today.ToString(CultureInfo.InvariantCulture);
        if (!Prefs.HasKey("InstallDate"))
        {
            Prefs.SetString("InstallDate", text);
            BeginDay(1);
        }
        var isKnown = DateTime.TryParse(Prefs.GetString("LastDateOfPlay"), CultureInfo.InvariantCulture, out var last);
        if (isKnown && last < today) BeginDay(Prefs.GetInt("Day") + 1);
        if (!isKnown || last < today) Prefs.SetString("LastDateOfPlay", text);
        Prefs.SetInt("SessionNumber", Prefs.GetInt("SessionNumber") + 1);
        sessionUniqueId = $"D{Prefs.GetInt("Day")}_S{Prefs.GetInt("SessionNumber")}";
    }

    internal void StartSession()
    {
        sessionStartTime = game.Calendar.Now;
        LogScreen("Session Start");
    }

    internal void PauseSession()
    {
        sessionPauseLog.Add(game.Calendar.Now.ToString("hh:mm tt", CultureInfo.InvariantCulture));
        game.Log.Debug($"Session Paused at {sessionPauseLog[^1]}");
    }

    internal void EndSession()
    {
        string[] lines =
        [
            $"Session {sessionUniqueId} Ended. Duration: {(game.Calendar.Now - sessionStartTime).TotalSeconds:0} seconds",
            $"Session Unique ID: {sessionUniqueId}",
            $"Total Screens Opened: {string.Join(" -> ", sessionScreenLog)}",
            $"Total Pauses: {sessionPauseLog.Count} ({string.Join(", ", sessionPauseLog)})",
            $"Rewarded Ads: {rewardWatchCount}, Interstitial Ads: {interstitialShowCount}, Banner Ads: {bannerAdCount}",
            $"In-App Views: {inAppViews}, Purchases: {inAppPurchases}",
            $"Last Task: {lastTask}, Last Level: {lastLevel}",
        ];
        foreach (var line in lines) game.Log.Debug(line);
    }

    private void BeginDay(int day)
    {
        Prefs.SetInt("Day", day);
        Prefs.SetInt("SessionNumber", 0);
    }
}
