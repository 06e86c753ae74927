using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>Which keys of the store make up the save that follows the player, and what a new account has in them.</summary>
public sealed class UserData(SPrefs prefs)
{
    /// <summary>More levels than any game can have files for.</summary>
    private const int HighestLevel = 99_999;

    private readonly List<SaveRow> rows =
    [
        new(DBKeys.IsNewLevelUnlocked, 1), new(DBKeys.IsFreshGameInstalled, 0), new(DBKeys.Level, 1),
        .. Numbers(DBKeys.MultiLagSelect, DBKeys.FlyingWhiskStorageKey, DBKeys.TNTAndKnifeStorageKey, DBKeys.MagicBowlStorageKey,
            DBKeys.GasBurstBoosterStorageKey, DBKeys.TapBreakerBoosterStorageKey, DBKeys.CrossCutterBoosterStorageKey,
            DBKeys.PowerGloveBoosterStorageKey),
        new(DBKeys.HeartRefillStorageKey, 5), new(DBKeys.LifeStorage, 5), new(DBKeys.BuildStorage, 0), new(DBKeys.CoinsStorage, 500),
        .. Numbers(DBKeys.LastBuildRecorded, DBKeys.PiggyBankStorage, DBKeys.PiggyBankLevel, DBKeys.TotalStarChestCollected),
        new(DBKeys.SantaBagTargetLevel, 25),
        .. Numbers(DBKeys.StarChestAchieved, DBKeys.IsBoosterUnlockTutorialAvalible, DBKeys.IsTapBreakerUnlockAvaible,
            DBKeys.IsCrossCutterUnlockAvaible, DBKeys.IsGasBurstUnlockAvaible, DBKeys.IsPowerGloveUnlockAvaible),
        .. Texts(DBKeys.TNTAndKnifeBoosterTimer, DBKeys.FlyingWhiskBoosterTimer, DBKeys.MagicBowlBoosterTimer,
            DBKeys.UnlimitedPlayTimeTimer, DBKeys.StarLeagueEvent, DBKeys.StarLeagueDataKey),
        new(DBKeys.StarLeagueScore, 0), new(DBKeys.GiftEventTimer, ""),
        .. Numbers(DBKeys.IsAskedForReview, DBKeys.totalSaleOfferCollectedRewardCount),
        .. Texts(DBKeys.SaleOfferTimer, DBKeys.WelcomeRewardCollectDate, DBKeys.SeasonPassActiveID),
        new(DBKeys.SeasonPassCollectedKeyCount, 0),
        .. Texts(DBKeys.SeasonPassCollectedRewardsIDs, DBKeys.SeasonPassPurchaseIDs, DBKeys.LastXmasPassPurchaseId,
            DBKeys.VipOfferPlayerDataKey),
        .. Numbers(DBKeys.IsNewCustomer, DBKeys.BoosterHarvestCompletedCount, DBKeys.BoosterHarvestCurrnetCollected,
            DBKeys.BoosterHarvestNeedToAdd),
        new(DBKeys.BoosterHarvestLastDate, ""),
        .. Numbers(DBKeys.SantaMissionCompletedCount, DBKeys.SantaMissionCurrnetCollected, DBKeys.SantaMissionNeedToAdd),
        new(DBKeys.SantaMissionLastDate, ""), new(DBKeys.LevelGroup, 0), new(DBKeys.ContinuousPlayKey, 0) { Lowest = -1 },
        new(DBKeys.ShouldShowOldOutOfMoves, 1),
        .. Numbers(DBKeys.SantaHatRushStep, DBKeys.levelWinStreakCount, DBKeys.highestLevelWinStreakCount),
        .. Texts(DBKeys.GlobalAnalyticsDataKey, DBKeys.FrozenQuestEvent, DBKeys.TutorialData, DBKeys.dailyQuestData),
        new(DBKeys.FREE_SPIN_COUNT_KEY, 0), new(DBKeys.LAST_FREE_SPIN_TIME_KEY, Timers.Text(DateTime.MinValue)),
        .. Numbers(DBKeys.onlineRewardHighestStreak, DBKeys.FrameKey, DBKeys.AvtarKey),
        .. Texts(DBKeys.BonusLevelEventInfo, DBKeys.Vexo_EliteLeaguePlayerPrefs, DBKeys.DecorationSaveData, DBKeys.PetDecorationSaveData,
            DBKeys.DecorationCurrentMode, DBKeys.Gender, DBKeys.SloganKey),
        new(DBKeys.NoAds_PurchasedKey, 0), new(DBKeys.LumoTutorialData, ""),
    ];

    /// <summary>A feature says, when it is plugged in, that further whole numbers of its own follow the player.</summary>
    public void FollowNumbers(params string[] keys) => Follow(Numbers(keys));

    /// <summary>A feature says, when it is plugged in, that further texts of its own follow the player.</summary>
    public void FollowTexts(params string[] keys) => Follow(Texts(keys));

    /// <summary>The same for what it stores with <see cref="SPrefs.SetBool"/>.</summary>
    public void FollowSwitches(params string[] keys) => Follow(keys.Select(key => new SaveRow(key, false)));

    /// <summary>The save as the store has it now.</summary>
    public Fields GetUserData()
    {
        var save = Collect(row => row.IsOptional && !prefs.HasKey(row.Key) ? null : row.In(prefs));
        save[DBKeys.LastBuildRecorded] = save[DBKeys.BuildStorage];
        return save;
    }

    /// <summary>The save of a new account.</summary>
    public Fields GetDefaultValues() => Collect(row => row.IsOptional ? null : row.Fresh);

    /// <summary>What a new account lacks: the keys of features, which are in a save only while the store has them.</summary>
    public IEnumerable<string> OptionalKeys => rows.Where(row => row.IsOptional).Select(row => row.Key);

    /// <summary>Nobody has played this: the level can't be, or most of it is unreadable.</summary>
    public bool IsDamaged(Document document) =>
        document.Long(DBKeys.Level) > HighestLevel || rows.Count(row => row.IsOdd(document)) * 2 > rows.Count(row => document.Has(row.Key));

    /// <summary>Of a document, the known keys whose values make sense, each of its row's kind.</summary>
    public Fields Accept(Document document) => Collect(row => row.In(document));

    private void Follow(IEnumerable<SaveRow> more) => rows.AddRange([.. more.ExceptBy(rows.Select(row => row.Key), row => row.Key)
        .Select(row => row with { IsOptional = true, Lowest = int.MinValue })]);

    private Fields Collect(Func<SaveRow, object?> valueOf)
    {
        var save = new Fields();
        foreach (var row in rows)
            if (valueOf(row) is { } value) save[row.Key] = value;
        return save;
    }

    private static IEnumerable<SaveRow> Numbers(params string[] keys) => keys.Select(key => new SaveRow(key, 0));

    private static IEnumerable<SaveRow> Texts(params string[] keys) => keys.Select(key => new SaveRow(key, ""));
}
