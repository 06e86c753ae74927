using static Dornapel.Game.AdsAnalytics.ReportNames;

namespace Dornapel.Game.AdsAnalytics;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class GameAnalyticsManager
{
    public void LogEvent_LevelWin(int levelNumber) => OnLogEvent(GetFormattedLevelValue("Zid_LW_{0}", levelNumber));

    public void LogEvent_LevelFailed(int levelNumber) => OnLogEvent(GetFormattedLevelValue("Zid_LF_{0}", levelNumber));

    /// <summary>Counts how often the player tries the same level again.</summary>
    public void LogEvent_LevelFailTryAgain(int level) => game.SPrefs.InOneWrite(() =>
    {
        var tries = game.SPrefs.GetInt("CurrentTryAgainLevel", -1) == level ? game.SPrefs.GetInt("CurrentTryAgainLevelTryCount") : 0;
        game.SPrefs.SetInt("CurrentTryAgainLevel", level);
        game.SPrefs.SetInt("CurrentTryAgainLevelTryCount", tries + 1);
    });
}
