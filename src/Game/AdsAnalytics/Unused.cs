/*
 * Adds small members to several partial classes of advertisements and statistics: the state of the
 * ad network, the events for rewards, the times of interstitials, and the results of recent
 * levels. The classes share no state here; each member works on its own class. The level results
 * go through one stored record, which is cut to the newest entries when a level is added and read
 * again for the log.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class AdsMaster
{
    /// <summary>
    /// False as long as there is no provider, so it can be read before one is made.
    /// </summary>
    public bool IsAdInitDone => Provider is { IsInitDone: true };
    public string GetCurrentBannerAdPopupType => Provider?.Banner.BannerPlacement ?? nameof(BannedAdPopupTypes.None);

    /// <summary>Calls back when the network has started, or at once if it already has.</summary>
    public void AddAdPluginAction(Action run, Life life)
    {
        // When the network is ready, the action runs inside this call and the life plays no part.
        if (IsAdInitDone) run();
        else Game.Vexo_GameDelegates.onAdsInitlized.Listen(run, life);
    }
}

public sealed partial class CloudEvent
{
    /// <summary>
    /// A reward that is not listed gives none instead of failing.
    /// </summary>
    public static MiscEvents RewardTypeToMiscEvent(RewardTypes kind) => kind switch
    {
        RewardTypes.TapBreaker => MiscEvents.Booster_Hammer,
        RewardTypes.CrossCutter => MiscEvents.Booster_Thunder,
        RewardTypes.GasBurst => MiscEvents.Booster_MagicGun,
        RewardTypes.PowerGlove => MiscEvents.Booster_SuffleWand,
        RewardTypes.FlyingWhisk => MiscEvents.Pregame_Booster_rocket,
        RewardTypes.TNTAndKnife => MiscEvents.Pregame_Booster_bomb,
        RewardTypes.MagicBowl => MiscEvents.Pregame_Booster_discoball,
        _ => MiscEvents.none,
    };
}

public sealed partial class GlobalAnalyticsDataSetter
{
    /// <summary>The reverse of <see cref="GetBoosterIndex"/>, which leaves out the coins.</summary>
    public static RewardTypes GetBoosterType(int index) => (RewardTypes)(index < (int)RewardTypes.Coin ? index : index + 1);
}

public sealed partial class LevelCompleteAds
{
    /// <summary>Sets the time after which the next interstitial may be shown. It is loaded five seconds earlier.</summary>
    public void SetConfigValue(float seconds)
    {
        ShowInterstialAfter_Seconds = seconds;
        LoadInterstialBefore_Seconds = seconds - 5;
    }
}

public sealed partial class PlayEvents
{
    /// <summary>
    /// The level is padded to four digits: 7 gives TileMatchLevel_0007.
    /// </summary>
    public void ProgressionTileMatchLevelEvent(string type, int levelNo) =>
        Progression(KindIn(type, Kinds), "Default", $"TileMatchLevel_{levelNo:D4}");
}

public sealed partial class PlayerExperienceLevelStatsDataCollector
{
    public bool IsEnoughData => playerLevelExperienceData.playerLevelStatsDatas.Count > 0;

    public void OnAddDataOnLevelOver(bool isWin) => stored.Change(record =>
    {
        // The time counts from levelStartDateTime, so that must be set when the level begins.
        var seconds = GameUtilities.RoundToDigits((float)(game.Calendar.Now - levelStartDateTime).TotalSeconds, 4);
        var levels = record.playerLevelStatsDatas.Append(new() { levelPlayTimeInSeconds = seconds, isWin = isWin });
        // Drops the oldest results: with a limit of 10, the eleventh pushes out the first. The new
        // list is filled completely before it replaces the one it is read from.
        record.playerLevelStatsDatas = [.. levels.TakeLast(analytics.Figures.collectDataForLevels)];
    });

    public void LogAverages()
    {
        var record = playerLevelExperienceData;
        // The labels come from nameof, so renaming a property also changes the text in the log.
        game.Log.Info($"{nameof(record.AverageLevelPlayTime)} : {record.AverageLevelPlayTime}");
        game.Log.Info($"{nameof(record.AverageSpiralsCreated)} : {record.AverageSpiralsCreated}");
        game.Log.Info($"{nameof(record.AverageSpringSeasonSpiralScore)} : {record.AverageSpringSeasonSpiralScore}");
        game.Log.Info($"{nameof(record.AverageBombsCreated)} : {record.AverageBombsCreated}");
    }
}

public sealed partial class UserSessionEvents
{
    public void LogInAppView() => inAppViews++;
}
