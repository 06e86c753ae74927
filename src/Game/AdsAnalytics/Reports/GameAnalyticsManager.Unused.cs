namespace Dornapel.Game.AdsAnalytics;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class GameAnalyticsManager
{
    /// <summary>Counts how often in a row the same level is tried again.</summary>
    public void LogEvent_LevelFailTryAgain(int level) => game.SPrefs.InOneWrite(() =>
    {
        var tries = game.SPrefs.GetInt("CurrentTryAgainLevel", -1) == level ? game.SPrefs.GetInt("CurrentTryAgainLevelTryCount") : 0;
        game.SPrefs.SetInt("CurrentTryAgainLevel", level);
        game.SPrefs.SetInt("CurrentTryAgainLevelTryCount", tries + 1);
    });
}
