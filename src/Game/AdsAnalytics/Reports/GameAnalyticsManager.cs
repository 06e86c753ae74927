using static Dornapel.Game.AdsAnalytics.ReportNames;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Reports events, most of them with the level in their name. Events before the start of the online services are dropped.
/// </summary>
public sealed partial class GameAnalyticsManager(GameRoot game, Analytics analytics)
{
    public void LogEvent_LevelEntry(int levelNumber) => OnLogEvent(GetFormattedLevelValue("Zid_LE_{0}", levelNumber));

    public void LogEvent_InAppPurchase(int level) => OnLogEvent(GetFormattedLevelValue("Zid_L_{0}_InApp", level));

    public void LogEvent_WatchAd(int level) => OnLogEvent(GetFormattedLevelValue("Zid_L_{0}_WatchAds", level));

    public void LogEvent_GamePlayerValueTypeEvent()
    {
        var type = analytics.Experience.ValueTypes.GetPlayerTypeIndex();
        if (type > 0) OnLogEvent($"AdUser_Player_{type}");
    }

    public void OnLogEvent(string name, params IEnumerable<KeyValuePair<string, string>> parameters)
    {
        if (game.CloudInit.IsInitDone) analytics.EventReports.LogEvent(name, parameters);
    }
}
