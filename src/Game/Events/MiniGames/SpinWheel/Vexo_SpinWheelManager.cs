using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The rules of the lucky spin: a free spin every few hours, another one for an advertisement, and more for liking jackpot winners.
/// </summary>
public sealed class Vexo_SpinWheelManager : Vexo_IBasicEvent
{
    /// <summary>Raised when the reward of a spin has been paid, with the wheel and the slot.</summary>
    public event Action<Vexo_SpinWheelSO, int>? onSpinWheelUsed;

    public Vexo_SpinWheelDataSO spinWheelDataSO { get; }

    /// <summary>The number of stored free spins, without the free spin that comes every few hours.</summary>
    public int FreeSpinCount
    {
        get => Game.SPrefs.GetInt(DBKeys.FREE_SPIN_COUNT_KEY, 1);
        private set => Game.SPrefs.SetInt(DBKeys.FREE_SPIN_COUNT_KEY, Math.Max(0, value));
    }

    public bool IsAdWatchAvalible
    {
        get => Game.SPrefs.GetInt(DBKeys.SpinWatchAd) == 0;
        private set => Game.SPrefs.SetInt(DBKeys.SpinWatchAd, value ? 0 : 1);
    }

    public DateTime LastFreeSpinDateTime
    {
        get => Timers.Parse(Game.SPrefs.GetString(DBKeys.LAST_FREE_SPIN_TIME_KEY)) ?? default;
        private set => Game.SPrefs.SetString(DBKeys.LAST_FREE_SPIN_TIME_KEY, Timers.Text(value));
    }

    /// <summary>The form of the standard wheel that is due now.</summary>
    public SpinWheelType DueType
    {
        get
        {
            if (CanActivateFreeSpin()) return SpinWheelType.FREE;
            return IsAdWatchAvalible && Events.App.Ui.Ads.IsServed ? SpinWheelType.WATCHAD : SpinWheelType.PREMIUM;
        }
    }

    public SpinWheelType currentSelectedSpinType => selected ?? DueType;

    public Vexo_SpinWheelSO Wheel => spinWheelDataSO.GetSpinWheelSO(currentSelectedSpinType)!;

    public override bool HasClaimAvailable => IsOffered && CanActivateFreeSpin();

    /// <summary>The time of the next free spin. While there is a free spin, nothing counts down.</summary>
    public override EndTime EndsAt => CanActivateFreeSpin() ? EndTime.Never : FreeSpinAfter(LastFreeSpinDateTime);

    protected override EventStatus Status => HasClaimAvailable ? EventStatus.canCollect : EventStatus.completedAndCollected;

    // If the last spin lies in the far future, a wrong clock has stored it, and it must not lock the wheel.
    private bool IsWaitOver =>
        LastFreeSpinDateTime - Game.Days.Now > Timers.Longest || Game.Days.Now >= FreeSpinAfter(LastFreeSpinDateTime);

    private SpinWheelType? selected;
    private Life? timerRoutine;

    public Vexo_SpinWheelManager(Vexo_EventsStarterController events, Vexo_SpinWheelDataSO data) : base(events, EventKeys.SpinWheel)
    {
        spinWheelDataSO = data;
        thisEvent.eventCollectMessage = "SpinWheel/Waiting";
        Game.CloudSave.UserData.Follow(
            EventName, numbers: [DBKeys.SpinWatchAd, DBKeys.FREE_SPIN_COUNT_KEY], texts: [DBKeys.LAST_FREE_SPIN_TIME_KEY]);
        Game.Days.Remember(DBKeys.LAST_FREE_SPIN_TIME_KEY, DBKeys.SpinWatchAd, JackpotWinners.LAST_CONGRATULATE_TIME_KEY);
    }

    /// <summary>
    /// Returns the time of the next free spin. The time of day decides how long ago the last spin must be: 7 hours at 16:00, 6 hours at
    /// 17:00, and never less than one. So a spin at 10:00 is followed by one at 17:00.
    /// </summary>
    public static DateTime FreeSpinAfter(DateTime last)
    {
        // Tries each hour in turn, because each has its own wait.
        for (var hour = last.Date.AddHours(last.Hour); ; hour = hour.AddHours(1))
        {
            var hoursToWait = Math.Max(1, 23 - hour.Hour);
            var waitEnds = last.AddHours(hoursToWait);
            var hourEnds = hour.AddHours(1);
            if (waitEnds < hourEnds) return waitEnds > hour ? waitEnds : hour;
        }
    }

    public override void InitializeBasicEvent() => StartTimer();

    public bool CanActivateFreeSpin() => FreeSpinCount > 0 || IsWaitOver;

    /// <summary>Selects a special wheel, if it exists. Any other type selects the standard wheel, in the form that is due.</summary>
    public void SetAndInitSpin(SpinWheelType type)
    {
        var isSpecial = type is SpinWheelType.DIAMOND or SpinWheelType.BOOSTER;
        selected = isSpecial && spinWheelDataSO.GetSpinWheelSO(type) is not null ? type : null;
    }

    /// <summary>
    /// Picks a slot of the wheel that the player sees, pays the slot's reward and uses up the spin, in one write. Returns null if the
    /// player has no such spin.
    /// </summary>
    public (int Slot, Granted Granted)? Spin(Vexo_SpinWheelSO wheel)
    {
        var type = wheel.SpinWheelType;
        var isDue = type switch
        {
            SpinWheelType.FREE => CanActivateFreeSpin(),
            SpinWheelType.WATCHAD => IsAdWatchAvalible,
            _ => type == selected,
        };

        if (!isDue) return null;
        var drawn = wheel.GetProbability(Game.DiceFor("spin wheel"));
        if (drawn is not { } slot) return null;

        var granted = Game.Rewards.Claim([wheel.RewardOf(slot)], isDue: () => true, () => OnSpinEnd(type));
        if (granted is null) return null;

        SetStatus();
        StartTimer();
        onSpinWheelUsed?.Invoke(wheel, slot);
        return (slot, granted);
    }

    public void ChangeFreeSpinCount(bool isIncrease)
    {
        FreeSpinCount += isIncrease ? 1 : -1;
        Game.SPrefs.AfterWrite(SetStatus);
    }

    /// <summary>For testers: ends the wait for the next free spin.</summary>
    public void RemoveTimerKey() => LastFreeSpinDateTime = default;

    /// <summary>Updates the inbox when the next free spin comes.</summary>
    private void StartTimer()
    {
        timerRoutine?.Dispose();
        if (CanActivateFreeSpin()) return;
        timerRoutine = new(Events.App.Life);
        Game.Timers.CountDown(EndsAt.LeftAt(Game.Calendar.Now), timerRoutine, SetStatus);
    }

    private void OnSpinEnd(SpinWheelType type)
    {
        // The free spin that comes every few hours is used before the stored ones, which never expire. A new player's first spin is a
        // stored one.
        var isFromStore = type switch
        {
            SpinWheelType.FREE => !IsWaitOver || LastFreeSpinDateTime == default,
            SpinWheelType.WATCHAD => false,
            // A special wheel uses a stored spin, if there is one.
            _ => true,
        };
        if (isFromStore) ChangeFreeSpinCount(isIncrease: false);

        if (type == SpinWheelType.FREE)
        {
            LastFreeSpinDateTime = Game.Days.Now;
            IsAdWatchAvalible = true;
        }
        else if (type == SpinWheelType.WATCHAD) IsAdWatchAvalible = false;
    }
}
