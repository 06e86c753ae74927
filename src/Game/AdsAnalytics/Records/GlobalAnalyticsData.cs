/*
 * Holds the counters and lists that GlobalAnalyticsDataSetter stores as one JSON record.
 * SaveAnalyticsData reads a fresh copy, fills in the versions and booster counters, applies the
 * change and writes the result back. A change made to a copy from globalAnalyticsData is therefore
 * not stored.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Counts what the player has spent and collected. It is part of the save, so names and order must not change.</summary>
public sealed class GlobalAnalyticsData
{
    /// <summary>
    /// Set only while it is empty, so it keeps the first version that was recorded, while
    /// Play_Version is overwritten at every change.
    /// </summary>
    public string Inst_Version { get; set; } = "";
    public string Play_Version { get; set; } = "";
    /// <summary>
    /// The sum stops at int.MaxValue instead of wrapping to a negative number.
    /// </summary>
    public int Coins_Usd { get; set; }
    /// <summary>
    /// Indexed by GetBoosterIndex, not by the reward type itself. Empty in a new record;
    /// SaveAnalyticsData pads it to seven zeros before a change runs.
    /// </summary>
    public List<int> Boosters_Usd { get; set; } = [];
    public int Watch_Ads { get; set; }
    public int InApp_Purchased { get; set; }
    public List<EventCountData> Carrace_Events { get; set; } = [];
    public List<EventCountData> BombFever_Events { get; set; } = [];
    public List<EventCountData> SpringSeason_Events { get; set; } = [];
    public List<RewardsCollectData> SantaCap_Rewards_Collected { get; set; } = [];

    public int BoosterHarvest_Start { get; set; }
    public int BoosterHarvest_Complete { get; set; }
    /// <summary>
    /// CE_Start clears the two task lists below but not this one, so rewards add up over several
    /// runs.
    /// </summary>
    public List<RewardsCollectData> BoosterHarvest_RC { get; set; } = [];
    /// <summary>
    /// With 2 steps completed, the next start is named TS_3. Its end becomes TE_3 only if the
    /// stored count has risen to 3 before CE_TaskCompleted runs.
    /// </summary>
    public List<EventLevelData> BoosterHarvest_Task_Start { get; set; } = [];
    public List<EventLevelData> BoosterHarvest_Task_End { get; set; } = [];

    public int SantaMission_Start { get; set; }
    public int SantaMission_Complete { get; set; }
    public List<RewardsCollectData> SantaMission_RC { get; set; } = [];
    /// <summary>
    /// The names take their numbers from the booster feast's step count here too.
    /// </summary>
    public List<EventLevelData> SantaMission_Task_Start { get; set; } = [];
    public List<EventLevelData> SantaMission_Task_End { get; set; } = [];

    public List<EventCountData> TeamChestEventCountAnalyticsData { get; set; } = [];
    public List<EventLevelData> TeamChestEventLevelAnalyticsData { get; set; } = [];
    public List<RewardsCollectData> TeamChest_Rewards_Collected { get; set; } = [];
    public List<EventCountData> SantaFortuneCountAnalyticsData { get; set; } = [];
    public List<EventLevelData> SantaFortuneLevelAnalyticsData { get; set; } = [];
    public List<RewardsCollectData> SantaFortune_Rewards_Collected { get; set; } = [];
    public List<RewardsCollectData> XPass_Rewards_Collected { get; set; } = [];
    /// <summary>
    /// OnXmassPassPurchased raises this without touching InApp_Purchased.
    /// </summary>
    public int XPass_Purchase_Count { get; set; }
    public List<RewardsCollectData> AreaCompl_Rewards_Collected { get; set; } = [];
    public List<RewardsCollectData> CardCol_Rewards_Collected { get; set; } = [];
    public List<EventLevelData> MiniGameLevelAnalyticsData { get; set; } = [];
    public List<RewardsCollectData> MiniGame_Rewards_Collected { get; set; } = [];
    public List<EventCountData> Cap_Events { get; set; } = [];
    public List<RewardsCollectData> Cap_Event_Rewards_Collected { get; set; } = [];

    public List<EventCountData> Daily100_CountData { get; set; } = [];
    public List<RewardsCollectData> Daily100_Rewards_Collected { get; set; } = [];
    public List<EventCountData> PlayTime_CountData { get; set; } = [];
    public List<RewardsCollectData> PlayTime_Rewards_Collected { get; set; } = [];
    public List<EventCountData> DailyQuest_CountData { get; set; } = [];
    public List<RewardsCollectData> DailyQuest_Rewards_Collected { get; set; } = [];
    public List<EventLevelData> DailyQuest_LevelAnalyticsData { get; set; } = [];
}
