using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Refills lives one at a time, also while the game is closed.</summary>
public sealed class HeartRefillTimer(
    MyDB db, SPrefs prefs, Timers timers, Vexo_ServerTimeCheckController calendar, GameConfigManager settings, Globalvariables variables,
    Log log)
{
    private const string Key = nameof(TimerKeys.LifeTimer);

    /// <summary>
    /// The countdown that the player sees. Players are promised a life every half hour, and a minute less makes sure that none is late.
    /// </summary>
    private static readonly TimeSpan Countdown = TimeSpan.FromMinutes(29);

    /// <summary>The time for each life after the next one, while the game is closed.</summary>
    private static readonly TimeSpan CountdownWhileClosed = TimeSpan.FromMinutes(30);

    public int GetLife
    {
        get
        {
            StartConditions();
            return Stock;
        }
    }

    public int maxLifeCanHold => variables.CurrentMaxHeartStorage;

    /// <summary>How full the lives are, from 0 to 1. The next life counts in part as its countdown runs.</summary>
    public float Fullness
    {
        get
        {
            if (IsFull) return 1;
            var partToWait = (float)Math.Min(1, timers.Left(Key) / Countdown);
            return (Stock + 1 - partToWait) / maxLifeCanHold;
        }
    }

    public bool IsFull => GetLife >= maxLifeCanHold;

    /// <summary>
    /// Whether the player can take this many lives without losing any. A number above the maximum counts as a full refill, so it fits only
    /// when no life is left.
    /// </summary>
    public bool HasRoomFor(int lives) => lives == 0 || GetLife + Math.Min(lives, maxLifeCanHold) <= maxLifeCanHold;

    /// <summary>Whether playing costs no life at the moment.</summary>
    public bool IsUnlimited => db.IsUnlimited(RewardTypes.Unlimited_Life);

    public bool CanPlay => IsUnlimited || GetLife > 0;

    /// <summary>The time until the next life, or until lives are no longer unlimited.</summary>
    public TimeSpan Left => timers.Left(IsUnlimited ? nameof(TimerKeys.UnlimitedPlayTimeTimer) : Key);

    /// <summary>The time at which all lives will be back if the game stays closed. Null if none is missing or no countdown runs.</summary>
    public DateTime? FullAt
    {
        get
        {
            if (IsFull) return null;
            var nextLifeAt = timers.End(Key);
            var furtherLives = maxLifeCanHold - Stock - 1;
            return nextLifeAt + CountdownWhileClosed * furtherLives;
        }
    }

    /// <summary>The price of a full refill, in coins.</summary>
    public int CoinAmoutForLife => settings.GetIntConfiguration(nameof(CoinAmoutForLife), 300);

    private int Stock => db.GetRewardData(RewardTypes.Life);

    /// <summary>Takes the life that a play costs. Returns false when there is none.</summary>
    public bool TakeLife()
    {
        StartConditions();
        var isTaken = false;
        prefs.InOneWrite(() =>
        {
            isTaken = db.Spend(RewardTypes.Life, 1);
            StartConditions();
        });
        return isTaken;
    }

    /// <summary>Refills all lives for coins. Returns false when the player has too few coins or no life is missing.</summary>
    public bool AddLifes()
    {
        if (IsFull || db.GetRewardData(RewardTypes.Coin) < CoinAmoutForLife) return false;
        prefs.InOneWrite(() =>
        {
            db.Spend(RewardTypes.Coin, CoinAmoutForLife);
            TopupLife();
        });
        return true;
    }

    /// <summary>Adds one life, from a friend or for an ad. Returns false when none is missing.</summary>
    public bool GiveLife() => !IsFull && SetLifeAmount(Stock + 1);

    /// <summary>Sets the number of lives. Returns false, and stores nothing, if the player can't hold that many.</summary>
    public bool SetLifeAmount(int amount)
    {
        if (amount > maxLifeCanHold) log.Warn($"SOMETHING WRONG CANT ADD MORE THEN {maxLifeCanHold} LIFE");
        if (amount < 0 || amount > maxLifeCanHold) return false;
        prefs.InOneWrite(() =>
        {
            SetLife(amount);
            StartConditions();
        });
        return true;
    }

    /// <summary>
    /// Sets the maximum for this run only, so it has to be set again at every start. Lives above a lowered maximum stay until spent.
    /// </summary>
    public void SetMaxLife(int lifeCount, bool refillUptoMaxLives = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(lifeCount);
        variables.CurrentMaxHeartStorage = lifeCount;
        if (refillUptoMaxLives) TopupLife();
        else StartConditions();
    }

    /// <summary>Refills all lives and stops the countdown.</summary>
    public void TopupLife() => prefs.InOneWrite(() =>
    {
        SetLife(maxLifeCanHold);
        prefs.DeleteKey(Key);
    });

    /// <summary>Adds the lives that are due, and keeps the countdown running while a life is missing.</summary>
    private void StartConditions()
    {
        if (!calendar.IsServerTimeFatchComplete) return;
        if (Stock >= maxLifeCanHold) prefs.DeleteKey(Key);
        else if (!prefs.HasKey(Key)) StartCoundownTimer(Countdown);
        // The stored end is unreadable or too far ahead. The player gets all lives instead of waiting.
        else if (timers.End(Key) is not { } end) TopupLife();
        else if (end <= calendar.Now) prefs.InOneWrite(() => OnTimer30MinCompleted(calendar.Now - end));
    }

    private void SetLife(int amount) => db.SaveRewardData(RewardTypes.Life, amount);

    private void StartCoundownTimer(TimeSpan time) => timers.SetEnd(Key, calendar.Now + time);

    /// <param name="late">The time that has passed since the countdown ended.</param>
    private void OnTimer30MinCompleted(TimeSpan late)
    {
        var furtherLives = (int)Math.Min(late / CountdownWhileClosed, maxLifeCanHold);
        db.Grant(RewardTypes.Life, 1 + furtherLives);
        if (Stock >= maxLifeCanHold)
        {
            prefs.DeleteKey(Key);
            return;
        }
        var untilNextLife = CountdownWhileClosed * (furtherLives + 1) - late;
        var isOnTime = late.TotalMinutes < 1;
        StartCoundownTimer(isOnTime ? Countdown : TimeSpan.FromMinutes(Math.Ceiling(untilNextLife.TotalMinutes)));
    }
}
