using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>The player's possessions: coins, stars, lives, boosters, and the time for which something is unlimited.</summary>
public sealed partial class MyDB
{
    /// <summary>Raised after a change is stored.</summary>
    public Signal<DataAmountChangeArgs<RewardTypes>> RewardTypeAmountChange { get; }

    /// <summary>Raised after <see cref="RewardTypeAmountChange"/> when the kind is a booster.</summary>
    public Signal<DataAmountChangeArgs<Match3BoosterType>> BoosterTypeAmountChange { get; }

    /// <summary>Raised for every number that <see cref="SETDATA(string, int)"/> has stored.</summary>
    public Signal<(bool IsIncrease, int Amount, string Key)> OnGameBalanceChanceEvent { get; }

    /// <summary>For audits: raised inside the write that gives the player more of something.</summary>
    public event Action<RewardDataType>? Gaining;

    /// <summary>The level that the player plays next, from 1.</summary>
    public int CurrentLevel => Math.Max(1, prefs.GetInt(DBKeys.Level));

    private readonly SPrefs prefs;
    private readonly Timers timers;
    private readonly Vexo_ServerTimeCheckController calendar;
    private readonly CurrencyBalance balance;
    private readonly Globalvariables variables;
    private readonly Vexo_GameDelegates events;
    private readonly Log log;

    public MyDB(
        SPrefs prefs, Timers timers, Vexo_ServerTimeCheckController calendar, CurrencyBalance balance, Globalvariables variables,
        Vexo_GameDelegates events, Log log)
    {
        this.prefs = prefs;
        this.timers = timers;
        this.calendar = calendar;
        this.balance = balance;
        this.variables = variables;
        this.events = events;
        this.log = log;
        RewardTypeAmountChange = new(log, nameof(RewardTypeAmountChange));
        BoosterTypeAmountChange = new(log, nameof(BoosterTypeAmountChange));
        OnGameBalanceChanceEvent = new(log, nameof(OnGameBalanceChanceEvent));
        IsFreshInstalled = !prefs.HasKey(DBKeys.IsFreshGameInstalled);
    }

    /// <summary>
    /// Gives the player an amount, or minutes of an unlimited kind, in one write. To mark the reward as given in the same write, put both
    /// into <see cref="SPrefs.InOneWrite"/>.
    /// </summary>
    public void Grant(RewardTypes kind, int amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        // SaveRewardData adds minutes to those left, but replaces any other amount.
        SaveRewardData(kind, kind.IsMinutes() ? amount : (int)Math.Min((long)GetRewardData(kind) + amount, int.MaxValue));
    }

    public void Grant(RewardDataType reward) => Grant(reward.SelectRewardType, reward.Amount);

    /// <summary>Takes an amount from the player in one write. Returns false, and takes nothing, when there is not enough.</summary>
    public bool Spend(RewardTypes kind, int amount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        if (!StockKeys.ContainsKey(kind)) throw new ArgumentException($"{kind} can't be spent: it is not kept in a stock", nameof(kind));
        var stock = GetRewardData(kind);
        if (stock < amount) return false;
        SaveRewardData(kind, stock - amount);
        return true;
    }

    /// <summary>The number that the player has. 0 for kinds that are not counted.</summary>
    public int GetRewardData(RewardTypes kind) =>
        StockKeyOf(kind) is { } key ? prefs.GetInt(key) : 0;

    /// <summary>
    /// Stores a new total or, for an unlimited kind, adds minutes. To give or take an amount, use <see cref="Grant(RewardTypes, int)"/> or
    /// <see cref="Spend"/>.
    /// </summary>
    public void SaveRewardData(RewardTypes kind, int value)
    {
        var previous = GetRewardData(kind);
        // If the maximum was lowered, the player keeps the lives above it, but gets no more.
        if (kind == RewardTypes.Life) value = Math.Min(value, Math.Max(previous, variables.CurrentMaxHeartStorage));
        prefs.InOneWrite(() =>
        {
            if (value > previous && IsKept(kind)) Gaining?.Invoke(new(kind, value - previous));
            if (StockKeys.TryGetValue(kind, out var stock))
            {
                SETDATA(stock, value);
                balance.Note(kind, value - previous, value);
            }
            else if (TimerOf(kind) is { } timer)
            {
                AddInTimer(timer, value);
            }
            prefs.AfterWrite(() =>
            {
                log.Debug($"SaveRewardData: {kind},{value} ,{value - previous}");
                RaiseAmountChange(kind, value, previous);
            });
        });
    }

    public int GetRewardData(Match3BoosterType booster) => GetRewardData(Booster.Of(booster)?.Reward ?? RewardTypes.None);

    public void SaveRewardData(Match3BoosterType booster, int value) =>
        SaveRewardData(Booster.Of(booster)?.Reward ?? RewardTypes.None, value);

    /// <summary>For testers. The player's account and other devices take over this level, even if it is lower.</summary>
    public void SetLevel(int level) => prefs.InOneWrite(() =>
    {
        SETDATA(DBKeys.Level, level);
        prefs.SetString(DBKeys.LevelSetAt, $"{calendar.Now.Ticks}");
    });

    /// <summary>The key that stores the number of a kind. Null for kinds that are not counted.</summary>
    internal static string? StockKeyOf(RewardTypes kind) => StockKeys.GetValueOrDefault(kind);

    /// <summary>Whether rewards of this kind are stored with the player.</summary>
    public static bool IsKept(RewardTypes kind) => kind.IsMinutes() || StockKeys.ContainsKey(kind);

    /// <summary>The key of an unlimited kind's timer. Null for all other kinds.</summary>
    public static string? TimerOf(RewardTypes kind) => kind switch
    {
        RewardTypes.Unlimited_Life => nameof(TimerKeys.UnlimitedPlayTimeTimer),
        RewardTypes.Unlimited_TNTAndKnife => nameof(TimerKeys.TNTAndKnifeBoosterTimer),
        RewardTypes.Unlimited_FlyingWhisk => nameof(TimerKeys.FlyingWhiskBoosterTimer),
        RewardTypes.Unlimited_MagicBowl => nameof(TimerKeys.MagicBowlBoosterTimer),
        _ => null,
    };

    public bool IsUnlimited(RewardTypes kind) => TimerOf(kind) is { } timer && IsUnlimitedTimeActive(timer);

    public bool IsUnlocked(Match3BoosterType booster) => CurrentLevel >= GetUnlocked(booster);

    /// <summary>The level from which the player can have a booster. For anything else, a level that nobody reaches.</summary>
    public static int GetUnlocked(Match3BoosterType booster) => Booster.Of(booster)?.UnlockLevel ?? 500_000;

    /// <summary>Whether the current level introduces this booster for free, and hasn't done so yet.</summary>
    public bool IsBoosterFree(RewardTypes kind) =>
        Booster.Of(kind) is { } booster && CurrentLevel == booster.FreeLevel && prefs.GetInt(booster.UnlockFlag) == 0;

    private void RaiseAmountChange(RewardTypes kind, int value, int previous)
    {
        RewardTypeAmountChange.Raise(new(kind, value, previous));
        if (Booster.Of(kind) is { } booster) BoosterTypeAmountChange.Raise(new(booster.Type, value, previous));
    }

    private void RaiseCurrencyChange(RewardTypes kind, int change)
    {
        if (change == 0) return;
        events.onCurrencyChange.Raise(new(kind, change));
        if (kind == RewardTypes.Coin && change < 0) events.Raise_SpendCoin(-change);
    }

    private static readonly IReadOnlyDictionary<RewardTypes, string> StockKeys = new Dictionary<RewardTypes, string>
    {
        [RewardTypes.Star] = DBKeys.BuildStorage,
        [RewardTypes.TapBreaker] = DBKeys.TapBreakerBoosterStorageKey,
        [RewardTypes.CrossCutter] = DBKeys.CrossCutterBoosterStorageKey,
        [RewardTypes.GasBurst] = DBKeys.GasBurstBoosterStorageKey,
        [RewardTypes.PowerGlove] = DBKeys.PowerGloveBoosterStorageKey,
        [RewardTypes.Coin] = DBKeys.CoinsStorage,
        [RewardTypes.FlyingWhisk] = DBKeys.FlyingWhiskStorageKey,
        [RewardTypes.TNTAndKnife] = DBKeys.TNTAndKnifeStorageKey,
        [RewardTypes.MagicBowl] = DBKeys.MagicBowlStorageKey,
        [RewardTypes.Life] = DBKeys.LifeStorage,
    };
}
