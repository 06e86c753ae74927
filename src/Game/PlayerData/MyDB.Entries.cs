using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

// Entries and timers by their keys.
public sealed partial class MyDB
{
    /// <summary>The default serves only when there is no entry of that name at all: one of another kind reads as 0.</summary>
    public int GetIntData(string key, int defaultValue = 0) => prefs.GetInt(key, defaultValue == 0 || prefs.HasKey(key) ? 0 : defaultValue);

    /// <summary>
    /// Stores a number and tells whoever keeps count. What the player owns goes through <see cref="Grant(RewardTypes, int)"/> and
    /// <see cref="Spend"/>, which the counters on the screen hear too.
    /// </summary>
    public void SETDATA(string key, int value) => prefs.InOneWrite(() =>
    {
        var change = value - prefs.GetInt(key);
        prefs.SetInt(key, value);
        prefs.AfterWrite(() =>
        {
            foreach (var (kind, _) in StockKeys.Where(stock => stock.Value == key)) Tell(kind, change);
            OnGameBalanceChanceEvent.Raise((change > 0, (int)Math.Min(Math.Abs((long)change), int.MaxValue), key));
        });
    });

    /// <summary>A running timer runs so much longer; any other starts now. <see cref="Timers.UpdateTimer"/> tells the countdowns.</summary>
    public void AddInTimer(string key, int minutes) => timers.AddInExistingTimer(key, minutes);

    public bool IsUnlimitedTimeActive(string key) => timers.Left(key) > TimeSpan.Zero;
}
