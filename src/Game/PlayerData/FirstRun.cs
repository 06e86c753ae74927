/*
 * Fills the store once for a new player, from two tables and a few entries of other types. The
 * entry IsFreshGameInstalled ends Begin early on later runs, and Begin writes it itself as part of
 * Numbers. MyDB reads the same entry in its constructor, so a MyDB created after Begin reports
 * IsFreshInstalled as false.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>The data that a new player starts with.</summary>
public static class FirstRun
{
    /// <summary>
    /// Adds all missing entries in one write. Existing ones don't change, except the counters of <see cref="CurrencyBalance"/>.
    /// </summary>
    public static void Begin(SPrefs prefs, CurrencyBalance balance, int freeBoosters, DateTime now)
    {
        if (prefs.HasKey(DBKeys.IsFreshGameInstalled)) return;
        prefs.InOneWrite(() =>
        {
            // The stocks below are set directly in prefs, which bypasses CurrencyBalance.Note, so
            // the counters need their own starting values.
            balance.SetDefaultCurrencyBalanceKeys(freeBoosters);
            foreach (var (key, amount) in Stocks(freeBoosters))
            {
                // Checks for the key, not for a value of 0, so a stock that was used up isn't
                // filled again.
                if (!prefs.HasKey(key)) prefs.SetInt(key, amount);
            }
            foreach (var (key, value) in Numbers)
            {
                if (!prefs.HasKey(key)) prefs.SetInt(key, value);
            }
            // Full volume. These are stored as floats, so they can't be part of Numbers.
            foreach (var key in (string[])[DBKeys.MusicVolume, DBKeys.SoundVolume])
            {
                if (!prefs.HasKey(key)) prefs.SetFloat(key, 1);
            }
            if (!prefs.HasKey(DBKeys.MusicBallRush)) prefs.SetString(DBKeys.MusicBallRush, "");
            if (!prefs.HasKey(DBKeys.DailyRewardDate)) prefs.SetString(DBKeys.DailyRewardDate, Timers.Text(now));
            // The earliest possible date stands for a spin that lies as far back as can be.
            if (!prefs.HasKey(DBKeys.LAST_FREE_SPIN_TIME_KEY))
                prefs.SetString(DBKeys.LAST_FREE_SPIN_TIME_KEY, Timers.Text(DateTime.MinValue));
        });
    }

    /// <summary>
    /// Coins and boosters must start with the same amounts as in SetDefaultCurrencyBalanceKeys.
    /// Otherwise the Balance counter differs from the stock until the next Note overwrites it.
    /// </summary>
    private static (string Key, int Amount)[] Stocks(int freeBoosters) =>
    [
        (DBKeys.CoinsStorage, Globalvariables.StartingGold),
        (DBKeys.FlyingWhiskStorageKey, freeBoosters),
        (DBKeys.TNTAndKnifeStorageKey, freeBoosters),
        (DBKeys.MagicBowlStorageKey, freeBoosters),
        (DBKeys.GasBurstBoosterStorageKey, 0),
        (DBKeys.TapBreakerBoosterStorageKey, 0),
        (DBKeys.CrossCutterBoosterStorageKey, 0),
        (DBKeys.PowerGloveBoosterStorageKey, 0),
        (DBKeys.BuildStorage, 0),
        (DBKeys.LifeStorage, Globalvariables.DefaultMaxLives),
    ];

    /// <summary>
    /// An entry added here reaches only players without IsFreshGameInstalled, since Begin returns
    /// early for the others. Code that reads a newer key must therefore cope with its absence.
    /// </summary>
    private static readonly (string Key, int Value)[] Numbers =
    [
        // The key alone marks the player as set up. Its value means nothing.
        (DBKeys.IsFreshGameInstalled, 0),
        (DBKeys.IsDefaultLanguageSet, 1),
        (DBKeys.IsNewLevelUnlocked, 1),
        (DBKeys.Level, 0),
        (DBKeys.MultiLagSelect, 0),
        (DBKeys.HeartRefillStorageKey, Globalvariables.DefaultMaxLives),
        (DBKeys.LastBuildRecorded, 0),
        (DBKeys.PiggyBankStorage, 0),
        (DBKeys.PiggyBankLevel, 0),
        (DBKeys.TotalStarChestCollected, 0),
        (DBKeys.SantaBagTargetLevel, 25),
        (DBKeys.LatestWatchedTutorial, -1),
        // The level after which the first special offer is shown.
        (DBKeys.LastTimeShowedSpecialOffer, 14),
        (DBKeys.IsAskedForReview, 0),
        (DBKeys.totalSaleOfferCollectedRewardCount, 0),
        (DBKeys.IsNewCustomer, 0),
        (DBKeys.IsShowedLanguagePopup, 0),
        (DBKeys.HenryFortuneCurrentLevelProgress, 0),
        (DBKeys.SantaHatRushStep, 0),
        (DBKeys.ContinuousPlayKey, -1),
        (DBKeys.ShouldShowOldOutOfMoves, 1),
        (DBKeys.bestDailyRewardStreak, 0),
        (DBKeys.dailyRewardIndexNew, 1),
        (DBKeys.dailyRewardStreak, 0),
        (DBKeys.HintSetting, 1),
        (DBKeys.ChatSetting, 1),
    ];
}
