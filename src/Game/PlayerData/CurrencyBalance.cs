using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>How much of each kind the player ever earned and spent, and has now. Kept in the clear, for whoever looks into a store.</summary>
public sealed class CurrencyBalance(Preferences store)
{
    /// <param name="prefix"><see cref="DBKeys.EarnPrefix"/>, <see cref="DBKeys.SpendPrefix"/> or <see cref="DBKeys.BalancePrefix"/>.</param>
    public long Get(string prefix, RewardTypes kind) =>
        long.TryParse(store.Get(prefix + kind), CultureInfo.InvariantCulture, out var count) ? count : 0;

    public void Note(RewardTypes kind, int change, int total) => store.InOneWrite(() =>
    {
        if (change > 0) Set(DBKeys.EarnPrefix, kind, Get(DBKeys.EarnPrefix, kind) + change);
        if (change < 0) Set(DBKeys.SpendPrefix, kind, Get(DBKeys.SpendPrefix, kind) - change);
        Set(DBKeys.BalancePrefix, kind, total);
    });

    private void Set(string prefix, RewardTypes kind, long count) => store.Set(prefix + kind, count.ToString(CultureInfo.InvariantCulture));
}
