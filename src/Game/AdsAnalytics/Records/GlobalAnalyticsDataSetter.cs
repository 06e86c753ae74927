using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Maintains the <see cref="GlobalAnalyticsData"/>. Spent coins and boosters are counted automatically.</summary>
public sealed partial class GlobalAnalyticsDataSetter(GameRoot game)
{
    /// <summary>The number of counters. The first is never used. The magic bowl would need an eighth, so it isn't counted.</summary>
    private const int BoosterCounters = 7;

    /// <summary>A copy of the current record.</summary>
    public GlobalAnalyticsData globalAnalyticsData => stored.Read();

    /// <summary>
    /// The number of completed steps in the booster feast. It numbers the tasks of both events in <see cref="AllEvent"/>.
    /// </summary>
    private int CompletedSteps => game.SPrefs.GetInt(DBKeys.BoosterHarvestCompletedCount);

    private readonly StoredRecord<GlobalAnalyticsData> stored = new(game, DBKeys.GlobalAnalyticsDataKey);

    /// <summary>
    /// The index of a booster's counter. After the magic glove come the coins, which have no counter, so later boosters move down by one.
    /// </summary>
    public static int GetBoosterIndex(RewardTypes booster) => booster > RewardTypes.PowerGlove ? (int)booster - 1 : (int)booster;

    /// <summary>Changes and stores the record. During the write of a claim, the change becomes part of that write.</summary>
    public void SaveAnalyticsData(Action<GlobalAnalyticsData> change) => stored.Change(record =>
    {
        while (record.Boosters_Usd.Count < BoosterCounters) record.Boosters_Usd.Add(0);
        if (record.Inst_Version == "") record.Inst_Version = game.Options.Version;
        record.Play_Version = game.Options.Version;
        change(record);
    });

    /// <summary>Creates the record if there is none, and stores the current version in it.</summary>
    public void InitAnalyticsData() => SaveAnalyticsData(_ => { });

    public void OnCoinsUsed(int coins) =>
        SaveAnalyticsData(record => record.Coins_Usd = (int)Math.Min((long)record.Coins_Usd + coins, int.MaxValue));

    public void OnBoosterUsed(RewardTypes booster)
    {
        var index = GetBoosterIndex(booster);
        if (Booster.Of(booster) is not null && index < BoosterCounters) SaveAnalyticsData(record => record.Boosters_Usd[index]++);
    }

    public void OnAdWatched() => SaveAnalyticsData(record => record.Watch_Ads++);

    public void OnInAppPurchase() => SaveAnalyticsData(record => record.InApp_Purchased++);

    public void OnXmassPassPurchased() => SaveAnalyticsData(record => record.XPass_Purchase_Count++);

    public void CE_Start(AllEvent kind) => SaveAnalyticsData(record =>
    {
        if (kind == AllEvent.BoosterHarvest) record.BoosterHarvest_Start++;
        else record.SantaMission_Start++;
        ListsOf(record, kind).Started.Clear();
        ListsOf(record, kind).Ended.Clear();
    });

    public void CE_Complete(AllEvent kind) => SaveAnalyticsData(record =>
    {
        if (kind == AllEvent.BoosterHarvest) record.BoosterHarvest_Complete++;
        else record.SantaMission_Complete++;
    });

    public void CE_TaskStarted(AllEvent kind) =>
        SaveAnalyticsData(record => ListsOf(record, kind).Started.Add(Step($"TS_{CompletedSteps + 1}")));

    public void CE_TaskCompleted(AllEvent kind, IEnumerable<RewardDataType> rewards) => SaveAnalyticsData(record =>
    {
        ListsOf(record, kind).Ended.Add(Step($"TE_{CompletedSteps}"));
        ListsOf(record, kind).Rewards.AddRewardsToRewardsCountData(rewards);
    });

    internal void Listen(Life life)
    {
        var hub = game.Vexo_GameDelegates;
        hub.onUserDataParsed.Listen(InitAnalyticsData, life);
        hub.onUserDataChaged.Listen(InitAnalyticsData, life);
        hub.onCoinSpend.Listen(OnCoinsUsed, life);
        hub.onCurrencyChange.Listen(Count, life);

        void Count(RewardDataType change)
        {
            if (change.Amount < 0) OnBoosterUsed(change.SelectRewardType);
        }
    }

    private static (List<EventLevelData> Started, List<EventLevelData> Ended, List<RewardsCollectData> Rewards) ListsOf(
        GlobalAnalyticsData record, AllEvent kind) => kind == AllEvent.BoosterHarvest
        ? (record.BoosterHarvest_Task_Start, record.BoosterHarvest_Task_End, record.BoosterHarvest_RC)
        : (record.SantaMission_Task_Start, record.SantaMission_Task_End, record.SantaMission_RC);

    private EventLevelData Step(string name) => new() { Event_Name = name, Level = game.MyDB.CurrentLevel };
}
