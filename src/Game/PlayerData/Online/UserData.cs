using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>The keys of the store that make up the player's save, and their values for a new account.</summary>
public sealed class UserData(SPrefs prefs)
{
    /// <summary>A limit above the number of levels that any game can have.</summary>
    private const int HighestLevel = 99_999;

    private const string StarBag = nameof(StarBag), BoosterFeast = nameof(BoosterFeast);

    public IReadOnlyList<SaveRow> Rows => rows;

    /// <summary>The rows whose amounts are noted with each deed.</summary>
    internal IEnumerable<SaveRow> Stocks => rows.Where(row => row.Way is JoinWay.Stock or JoinWay.Minutes);

    private readonly List<SaveRow> rows =
    [
        InLevelRecord(DBKeys.IsNewLevelUnlocked, 1), new(DBKeys.IsFreshGameInstalled, 0), InLevelRecord(DBKeys.Level, 1),
        new(DBKeys.MultiLagSelect, 0) { Way = JoinWay.PerDevice },
        .. Numbers(DBKeys.FlyingWhiskStorageKey, DBKeys.TNTAndKnifeStorageKey, DBKeys.MagicBowlStorageKey, DBKeys.GasBurstBoosterStorageKey,
            DBKeys.TapBreakerBoosterStorageKey, DBKeys.CrossCutterBoosterStorageKey, DBKeys.PowerGloveBoosterStorageKey).Select(Stock),
        new(DBKeys.HeartRefillStorageKey, 5), new(DBKeys.LifeStorage, 5) { ChangesByItself = true },
        Stock(new(DBKeys.BuildStorage, 0)), Stock(new(DBKeys.CoinsStorage, 500)),
        new(DBKeys.LastBuildRecorded, 0) { ChangesByItself = true },
        .. Numbers(DBKeys.PiggyBankStorage, DBKeys.PiggyBankLevel), new(DBKeys.TotalStarChestCollected, 0) { Record = StarBag },
        new(DBKeys.SantaBagTargetLevel, 25), Stock(new(DBKeys.StarChestAchieved, 0)),
        .. Numbers(DBKeys.IsBoosterUnlockTutorialAvalible, DBKeys.IsTapBreakerUnlockAvaible,
            DBKeys.IsCrossCutterUnlockAvaible, DBKeys.IsGasBurstUnlockAvaible, DBKeys.IsPowerGloveUnlockAvaible),
        .. Texts(DBKeys.TNTAndKnifeBoosterTimer, DBKeys.FlyingWhiskBoosterTimer, DBKeys.MagicBowlBoosterTimer,
            DBKeys.UnlimitedPlayTimeTimer).Select(row => row with { Way = JoinWay.Minutes }),
        .. Texts(DBKeys.StarLeagueEvent, DBKeys.StarLeagueDataKey),
        new(DBKeys.StarLeagueScore, 0), new(DBKeys.GiftEventTimer, ""),
        .. Numbers(DBKeys.IsAskedForReview, DBKeys.totalSaleOfferCollectedRewardCount),
        .. Texts(DBKeys.SaleOfferTimer, DBKeys.WelcomeRewardCollectDate, DBKeys.SeasonPassActiveID),
        Growing(new(DBKeys.SeasonPassCollectedKeyCount, 0)),
        .. Texts(DBKeys.SeasonPassCollectedRewardsIDs, DBKeys.SeasonPassPurchaseIDs).Select(Growing),
        .. Texts(DBKeys.LastXmasPassPurchaseId, DBKeys.VipOfferPlayerDataKey),
        new(DBKeys.IsNewCustomer, 0),
        .. Numbers(DBKeys.BoosterHarvestCompletedCount, DBKeys.BoosterHarvestCurrnetCollected, DBKeys.BoosterHarvestNeedToAdd)
            .Append(new(DBKeys.BoosterHarvestLastDate, "")).Select(row => row with { Record = BoosterFeast }),
        .. Numbers(DBKeys.SantaMissionCompletedCount, DBKeys.SantaMissionCurrnetCollected, DBKeys.SantaMissionNeedToAdd),
        new(DBKeys.SantaMissionLastDate, ""),
        InLevelRecord(DBKeys.LevelGroup, 0), InLevelRecord(DBKeys.ContinuousPlayKey, 0) with { Lowest = -1 },
        InLevelRecord(DBKeys.ShouldShowOldOutOfMoves, 1), InLevelRecord(DBKeys.SantaHatRushStep, 0),
        InLevelRecord(DBKeys.levelWinStreakCount, 0),
        new(DBKeys.LevelSetAt, "") { IsOptional = true, Record = DBKeys.Level },
        new(DBKeys.highestLevelWinStreakCount, 0), new(DBKeys.GlobalAnalyticsDataKey, "") { ChangesByItself = true },
        new(DBKeys.FrozenQuestEvent, ""), Growing(new(DBKeys.TutorialData, "")), new(DBKeys.dailyQuestData, ""),
        Stock(new(DBKeys.FREE_SPIN_COUNT_KEY, 0)), new(DBKeys.LAST_FREE_SPIN_TIME_KEY, Timers.Text(DateTime.MinValue)),
        .. Numbers(DBKeys.onlineRewardHighestStreak, DBKeys.FrameKey, DBKeys.AvtarKey),
        .. Texts(DBKeys.BonusLevelEventInfo, DBKeys.Vexo_EliteLeaguePlayerPrefs),
        .. Texts(DBKeys.DecorationSaveData, DBKeys.PetDecorationSaveData).Select(Growing),
        .. Texts(DBKeys.DecorationCurrentMode, DBKeys.Gender, DBKeys.SloganKey),
        Growing(new(DBKeys.NoAds_PurchasedKey, 0)), Growing(new(DBKeys.LumoTutorialData, "")),
        .. Numbers([.. Booster.All.Select(booster => $"{booster.Claim}").Distinct()]).Select(row => row with { IsOptional = true }),
        Growing(new(SeasonPasses.EndedKey, "") { IsOptional = true }),
        new(PaidDeeds.Key, "") { IsOptional = true, Way = JoinWay.Deeds },
    ];

    /// <summary>
    /// Adds a feature's own numbers to the save, when the feature is plugged in. The keys of one call form a record: if two devices have
    /// changed it, it is taken whole from one of them.
    /// </summary>
    public void FollowNumbers(params string[] keys) => Follow(keys[0], numbers: keys);

    /// <summary>Adds a feature's own texts to the save. See <see cref="FollowNumbers"/>.</summary>
    public void FollowTexts(params string[] keys) => Follow(keys[0], texts: keys);

    /// <summary>
    /// Adds keys of several types to the save, or a record that is registered in several calls. See <see cref="FollowNumbers"/>.
    /// </summary>
    /// <param name="record">The name of the record. An event's keys use the event's name.</param>
    /// <param name="changesByItself">Whether the values also change when the player does nothing.</param>
    public void Follow(
        string record, string[]? numbers = null, string[]? texts = null, string[]? switches = null,
        JoinWay way = JoinWay.Together, bool changesByItself = false)
    {
        var flags = (switches ?? []).Select(key => new SaveRow(key, false));
        foreach (var row in Numbers(numbers ?? []).Concat(Texts(texts ?? [])).Concat(flags))
        {
            var place = rows.FindIndex(known => known.Key == row.Key);
            // A known row keeps its own way of joining.
            if (place >= 0)
                rows[place] = rows[place] with { Record = record, ChangesByItself = changesByItself || rows[place].ChangesByItself };
            else rows.Add(row with
            {
                IsOptional = true,
                Lowest = int.MinValue,
                Record = record,
                Way = way,
                ChangesByItself = changesByItself,
            });
        }
    }

    /// <summary>Adds the records of an event's periods to the save.</summary>
    public void Follow(string record, PeriodKeys keys)
    {
        Follow(record, numbers: [keys.Points], texts: [keys.Period, keys.Record]);
        Follow(record, texts: [keys.Ended], way: JoinWay.Periods);
    }

    /// <summary>The current save.</summary>
    public Fields GetUserData() => Collect(rows, row => row.In(prefs));

    /// <summary>The save of a new account.</summary>
    public Fields GetDefaultValues() => Collect(rows, row => row.IsOptional ? null : row.Fresh);

    /// <summary>Whether the document can't be a real save: its level is impossible, or most of it is unreadable.</summary>
    public bool IsDamaged(Document document) =>
        document.Long(DBKeys.Level) > HighestLevel || rows.Count(row => row.IsOdd(document)) * 2 > rows.Count(row => document.Has(row.Key));

    /// <summary>Returns the valid values of a document. Unknown keys are skipped.</summary>
    public Fields Accept(Document document) => Collect(rows, row => row.In(document));

    internal static Fields Collect(IEnumerable<SaveRow> rows, Func<SaveRow, object?> valueOf)
    {
        var save = new Fields();
        foreach (var row in rows)
            if (valueOf(row) is { } value && !(row.IsOptional && value is "")) save[row.Key] = value;
        // When this save is loaded, its stars count as already shown.
        if (save.TryGetValue(DBKeys.BuildStorage, out var stars)) save[DBKeys.LastBuildRecorded] = stars;
        return save;
    }

    /// <summary>The rows of the player's progress that the current write has changed so far.</summary>
    internal List<SaveRow> ChangedNow()
    {
        var hasChanged = prefs.ChangesNow();
        return rows.FindAll(row => IsProgress(row) && hasChanged(row.Key));

        static bool IsProgress(SaveRow row) => !row.ChangesByItself && row.Way is JoinWay.Together or JoinWay.Periods or JoinWay.Grows;
    }

    private static IEnumerable<SaveRow> Numbers(params string[] keys) => keys.Select(key => new SaveRow(key, 0));

    private static IEnumerable<SaveRow> Texts(params string[] keys) => keys.Select(key => new SaveRow(key, ""));

    private static SaveRow InLevelRecord(string key, int fresh) => new(key, fresh) { Record = DBKeys.Level };

    private static SaveRow Stock(SaveRow row) => row with { Way = JoinWay.Stock };

    private static SaveRow Growing(SaveRow row) => row with { Way = JoinWay.Grows };
}
