using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Gives spent lives back, one at a time, whether the game runs or not.</summary>
public sealed class HeartRefillTimer(
    MyDB db, SPrefs prefs, Timers timers, Vexo_ServerTimeCheckController calendar, GameConfigManager settings, Globalvariables variables,
    Log log)
{
    private const string Key = nameof(TimerKeys.LifeTimer);

    /// <summary>
    /// Players are promised a life every half hour. The countdown that they watch is a minute shorter, so that none is late.
    /// </summary>
    private static readonly TimeSpan Countdown = TimeSpan.FromMinutes(29);

    /// <summary>The time that a life takes while nobody looks.</summary>
    private static readonly TimeSpan Step = TimeSpan.FromMinutes(30);

    public int GetLife
    {
        get
        {
            StartConditions();
            return Stock;
        }
    }

    public int maxLifeCanHold => variables.CurrentMaxHeartStorage;

    /// <summary>How full the stock is, from 0 to 1, with the part of the next life that has grown already.</summary>
    public float Level => IsFull ? 1 : (Stock + 1 - (float)Math.Min(1, timers.Left(Key) / Countdown)) / maxLifeCanHold;

    public bool IsFull => GetLife >= variables.CurrentMaxHeartStorage;

    /// <summary>Whether none of them would be lost. More than the player can ever hold fit in when he has none.</summary>
    public bool HasRoomFor(int lives) => lives == 0 || GetLife + Math.Min(lives, maxLifeCanHold) <= maxLifeCanHold;

    /// <summary>For some time, plays cost no life.</summary>
    public bool IsUnlimited => db.IsUnlimited(RewardTypes.Unlimited_Life);

    public bool CanPlay => IsUnlimited || GetLife > 0;

    /// <summary>Until the next life comes, or until lives are no longer unlimited.</summary>
    public TimeSpan Left => timers.Left(IsUnlimited ? nameof(TimerKeys.UnlimitedPlayTimeTimer) : Key);

    /// <summary>When the last missing life will be back, if nobody looks. Null when none is missing.</summary>
    public DateTime? FullAt => IsFull ? null : timers.End(Key) + Step * (variables.CurrentMaxHeartStorage - Stock - 1);

    /// <summary>What it costs to have all lives back at once.</summary>
    public int CoinAmoutForLife => settings.GetIntConfiguration(nameof(CoinAmoutForLife), 300);

    private int Stock => db.GetRewardData(RewardTypes.Life);

    /// <summary>Takes the life that a play costs. False when there is none.</summary>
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

    /// <summary>Fills the lives up for coins. False when there are too few coins, or nothing to fill.</summary>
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

    /// <summary>One more life, from a friend or for an advertisement. False when the stock is full.</summary>
    public bool GiveLife() => !IsFull && SetLifeAmount(Stock + 1);

    /// <summary>False, and nothing is stored, for more than the player can hold.</summary>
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

    /// <summary>Holds for this run: whoever raises it does so at every start. Lives above a lowered one stay until spent.</summary>
    public void SetMaxLife(int lifeCount, bool refillUptoMaxLives = false)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(lifeCount);
        variables.CurrentMaxHeartStorage = lifeCount;
        if (refillUptoMaxLives) TopupLife();
        else StartConditions();
    }

    /// <summary>All lives are back, and the countdown stops.</summary>
    public void TopupLife() => prefs.InOneWrite(() =>
    {
        SetLife(maxLifeCanHold);
        prefs.DeleteKey(Key);
    });

    /// <summary>Gives what has become due, and lets the countdown run while a life is missing.</summary>
    private void StartConditions()
    {
        if (!calendar.IsServerTimeFatchComplete) return;
        if (Stock >= variables.CurrentMaxHeartStorage) prefs.DeleteKey(Key);
        else if (!prefs.HasKey(Key)) StartCoundownTimer(Countdown);
        else if (timers.End(Key) is not { } end) TopupLife();
        else if (end <= calendar.Now) prefs.InOneWrite(() => OnTimer30MinCompleted(calendar.Now - end));
    }

    private void SetLife(int amount) => db.SaveRewardData(RewardTypes.Life, amount);

    private void StartCoundownTimer(TimeSpan time) => timers.SetEnd(Key, calendar.Now + time);

    private void OnTimer30MinCompleted(TimeSpan late)
    {
        var more = (int)Math.Min(late / Step, variables.CurrentMaxHeartStorage);
        db.Grant(RewardTypes.Life, 1 + more);
        var next = late.TotalMinutes < 1 ? Countdown : TimeSpan.FromMinutes(Math.Ceiling((Step * (more + 1) - late).TotalMinutes));
        if (Stock < variables.CurrentMaxHeartStorage) StartCoundownTimer(next);
        else prefs.DeleteKey(Key);
    }
}
