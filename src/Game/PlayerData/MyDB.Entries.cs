using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

// Entries and timers by their keys.
public sealed partial class MyDB
{
    public bool IsDefaultLangaugeSet
    {
        get => prefs.GetInt(DBKeys.IsDefaultLanguageSet) == 1;
        set => prefs.SetInt(DBKeys.IsDefaultLanguageSet, value ? 1 : 0);
    }

    /// <summary>The default serves only when there is no entry of that name at all: one of another kind reads as 0.</summary>
    public int GetIntData(string key, int defaultValue = 0) => prefs.GetInt(key, defaultValue == 0 || prefs.HasKey(key) ? 0 : defaultValue);

    public string GetStringData(string key, string defaultValue = "") => prefs.HasKey(key) ? prefs.GetString(key) : defaultValue;

    public float GetFloatData(string key) => prefs.GetFloat(key);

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

    public void SETDATA(string key, float value) => prefs.SetFloat(key, value);

    public void SETDATA(string key, string value) => prefs.SetString(key, value);

    /// <summary>The booster whose stock lies under this key; <see cref="RewardTypes.Coal"/> for any other key.</summary>
    public static RewardTypes GetBoosterType(string key) =>
        Booster.All.FirstOrDefault(booster => StockKeys[booster.Reward] == key)?.Reward ?? RewardTypes.Coal;

    /// <summary>A running timer runs so much longer; any other starts now. <see cref="Timers.UpdateTimer"/> tells the countdowns.</summary>
    public void AddInTimer(string key, int minutes) => timers.AddInExistingTimer(key, minutes);

    public bool IsTimerNull(string key) => timers.End(key) is null;

    /// <summary>A timer that was never set has not expired.</summary>
    public bool IsTimerExpired(string key) => timers.End(key) <= calendar.Now;

    public bool IsUnlimitedTimeActive(string key) => timers.Left(key) > TimeSpan.Zero;

    /// <summary>Forgets everything and begins as a new player, in one write.</summary>
    public void ResetDatabase() => prefs.InOneWrite(() =>
    {
        var before = StockKeys.Keys.ToDictionary(kind => kind, GetRewardData);
        prefs.DeleteAll();
        FirstRun.Begin(prefs, balance, variables.FreeBoosterAmount, calendar.Now);
        prefs.AfterWrite(() =>
        {
            foreach (var (kind, amount) in before) TellAmount(kind, GetRewardData(kind), amount);
            Enum.GetNames<TimerKeys>().ForEach(timers.UpdateTimer.Raise);
        });
    });
}
