using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

// Access to entries and timers by key
public sealed partial class MyDB
{
    /// <summary>Returns the default only if the key has no entry of any type. An entry of another type reads as 0.</summary>
    public int GetIntData(string key, int defaultValue = 0)
    {
        // HasKey is slower, and makes no difference when the default is 0.
        if (defaultValue == 0 || prefs.HasKey(key)) return prefs.GetInt(key);
        return defaultValue;
    }

    /// <summary>
    /// Stores a number and reports the change. For coins, boosters and the like use <see cref="Grant(RewardTypes, int)"/> and
    /// <see cref="Spend"/>, which also update the counters on the screen.
    /// </summary>
    public void SETDATA(string key, int value) => prefs.InOneWrite(() =>
    {
        var change = value - prefs.GetInt(key);
        prefs.SetInt(key, value);
        prefs.AfterWrite(() =>
        {
            // At most one kind is stored under this key.
            foreach (var (kind, _) in StockKeys.Where(stock => stock.Value == key)) RaiseCurrencyChange(kind, change);
            var amount = (int)Math.Min(Math.Abs((long)change), int.MaxValue);
            OnGameBalanceChanceEvent.Raise((change > 0, amount, key));
        });
    });

    /// <summary>Extends a running timer, or starts a new one.</summary>
    public void AddInTimer(string key, int minutes) => timers.AddInExistingTimer(key, minutes);

    public bool IsUnlimitedTimeActive(string key) => timers.Left(key) > TimeSpan.Zero;
}
