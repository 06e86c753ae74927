using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PlayerData;

/// <summary>Gives spent lives back, one at a time, whether the game runs or not.</summary>
public sealed class HeartRefillTimer(MyDB db, SPrefs prefs, Timers timers, TrustedCalendar calendar, GameConfigManager settings, Globalvariables variables)
{
    private const string Key = nameof(TimerKeys.LifeTimer);
    private static readonly TimeSpan Countdown = TimeSpan.FromMinutes(29);

    /// <summary>The time that a life takes while nobody looks.</summary>
    private static readonly TimeSpan Step = TimeSpan.FromMinutes(30);

    public int Lives
    {
        get
        {
            StartConditions();
            return Stock;
        }
    }

    public bool IsFull => Lives >= variables.CurrentMaxHeartStorage;

    /// <summary>For some time, plays cost no life.</summary>
    public bool IsUnlimited => db.IsUnlimited(RewardTypes.Unlimited_Life);

    public bool CanPlay => IsUnlimited || Lives > 0;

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
            Fill();
        });
        return true;
    }

    /// <summary>Gives what has become due, and lets the countdown run while a life is missing.</summary>
    private void StartConditions()
    {
        if (Stock >= variables.CurrentMaxHeartStorage) prefs.DeleteKey(Key);
        else if (!prefs.HasKey(Key)) timers.SetEnd(Key, calendar.Now + Countdown);
        else if (timers.End(Key) is not { } end) prefs.InOneWrite(Fill);
        else if (end <= calendar.Now) prefs.InOneWrite(() => CatchUp(calendar.Now - end));
    }

    private void CatchUp(TimeSpan late)
    {
        var more = (int)Math.Min(late / Step, variables.CurrentMaxHeartStorage);
        db.Grant(RewardTypes.Life, 1 + more);
        var next = late.TotalMinutes < 1 ? Countdown : TimeSpan.FromMinutes(Math.Ceiling((Step * (more + 1) - late).TotalMinutes));
        if (Stock < variables.CurrentMaxHeartStorage) timers.SetEnd(Key, calendar.Now + next);
        else prefs.DeleteKey(Key);
    }

    private void Fill()
    {
        db.SaveRewardData(RewardTypes.Life, variables.CurrentMaxHeartStorage);
        prefs.DeleteKey(Key);
    }
}
