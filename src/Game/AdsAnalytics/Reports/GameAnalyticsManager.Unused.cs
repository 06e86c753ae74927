using static Dornapel.Game.AdsAnalytics.ReportNames;

namespace Dornapel.Game.AdsAnalytics;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class GameAnalyticsManager
{
    // How levels end is in the records of play.
    public void LogEvent_LevelWin(int levelNumber) => OnLogEvent(GetFormattedLevelValue("Zid_LW_{0}", levelNumber));

    public void LogEvent_LevelFailed(int levelNumber) => OnLogEvent(GetFormattedLevelValue("Zid_LF_{0}", levelNumber));

    /// <summary>Counts how often in a row the same level is tried again.</summary>
    public void LogEvent_LevelFailTryAgain(int level) => game.SPrefs.InOneWrite(() =>
    {
        var tries = game.SPrefs.GetInt("CurrentTryAgainLevel", -1) == level ? game.SPrefs.GetInt("CurrentTryAgainLevelTryCount") : 0;
        game.SPrefs.SetInt("CurrentTryAgainLevel", level);
        game.SPrefs.SetInt("CurrentTryAgainLevelTryCount", tries + 1);
    });
}
