/*
 * Keeps three counters per kind of reward as plain numbers in Preferences, each under its own key.
 * MyDB.SaveRewardData calls Note inside the write that changes a stock, so stock and counters
 * change together. MyDB reads the stock itself from other keys, so the counters follow it and
 * don't decide what the player can spend.
 */
using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The amounts of each kind of reward that the player has earned, spent and now has. Unencrypted, so that support can read them.
/// </summary>
public sealed class CurrencyBalance(Preferences store)
{
    /// <summary>
    /// Callers pass the name of the enum member, so renaming a member of RewardTypes would leave
    /// its stored counters behind under the old key.
    /// </summary>
    public static string GetKeyName(CurrenyBalanceType counter, string name)
    {
        var prefix = counter switch
        {
            CurrenyBalanceType.Earn => DBKeys.EarnPrefix,
            CurrenyBalanceType.Spend => DBKeys.SpendPrefix,
            _ => DBKeys.BalancePrefix,
        };
        return prefix + name;
    }

    /// <summary>Returns the stored number.</summary>
    public long GetCurrencyKey(RewardTypes kind, CurrenyBalanceType counter) =>
        long.TryParse(store.Get(GetKeyName(counter, $"{kind}")), CultureInfo.InvariantCulture, out var count) ? count : 0;

    public void SetCurrencyKey(RewardTypes kind, CurrenyBalanceType counter, long count) =>
        store.Set(GetKeyName(counter, $"{kind}"), count.ToString(CultureInfo.InvariantCulture));

    public void AddCurrencyKey(RewardTypes kind, CurrenyBalanceType counter, long amount) =>
        SetCurrencyKey(kind, counter, GetCurrencyKey(kind, counter) + amount);

    /// <summary>
    /// Stores the balance as given instead of deriving it from the other two. If coins go from 500
    /// to 200, change is -300: Spend grows by 300 and Balance becomes 200.
    /// </summary>
    public void Note(RewardTypes kind, int change, int total) => store.InOneWrite(() =>
    {
        var counter = change > 0 ? CurrenyBalanceType.Earn : CurrenyBalanceType.Spend;
        // Widened to long first, because Math.Abs throws for int.MinValue.
        if (change != 0) AddCurrencyKey(kind, counter, Math.Abs((long)change));
        SetCurrencyKey(kind, CurrenyBalanceType.Balance, total);
    });

    /// <summary>Deletes the three counters of this kind of reward.</summary>
    public void DeleteCurrentKey(RewardTypes kind) =>
        store.InOneWrite(() => Enum.GetValues<CurrenyBalanceType>().ForEach(counter => store.Delete(GetKeyName(counter, $"{kind}"))));

    public void DeleteAllCurrencyBalanceKeys() => store.InOneWrite(() => Enum.GetValues<RewardTypes>().ForEach(DeleteCurrentKey));

    /// <summary>Sets the counters of a new player.</summary>
    public void SetDefaultCurrencyBalanceKeys(int freeBoosters) => store.InOneWrite(() =>
    {
        // Begin never writes Spend, so an old value has to be deleted to read as 0.
        DeleteAllCurrencyBalanceKeys();
        Begin(Globalvariables.StartingGold, RewardTypes.Coin);
        Begin(freeBoosters, RewardTypes.FlyingWhisk, RewardTypes.TNTAndKnife, RewardTypes.MagicBowl);
        Begin(0, RewardTypes.TapBreaker, RewardTypes.Star, RewardTypes.CrossCutter, RewardTypes.PowerGlove);
    });

    private void Begin(int amount, params RewardTypes[] kinds)
    {
        foreach (var kind in kinds)
        {
            // The starting amount counts as earned, so that Earn minus Spend equals Balance from
            // the start.
            SetCurrencyKey(kind, CurrenyBalanceType.Earn, amount);
            SetCurrencyKey(kind, CurrenyBalanceType.Balance, amount);
        }
    }
}
