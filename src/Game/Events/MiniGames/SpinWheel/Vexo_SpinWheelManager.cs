using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A free spin every few hours, one more for an advertisement after it, and those that likes have earned.</summary>
public sealed class Vexo_SpinWheelManager : Vexo_IBasicEvent
{
    /// <summary>A spin has been paid.</summary>
    public event Action<Vexo_SpinWheelSO, int>? onSpinWheelUsed;

    public Vexo_SpinWheelDataSO spinWheelDataSO { get; }

    /// <summary>In store, beside the one that comes with time.</summary>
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

    /// <summary>The form in which the standard wheel stands now.</summary>
    public SpinWheelType DueType =>
        CanActivateFreeSpin() ? SpinWheelType.FREE : IsAdWatchAvalible ? SpinWheelType.WATCHAD : SpinWheelType.PREMIUM;

    public SpinWheelType currentSelectedSpinType => selected ?? DueType;

    public Vexo_SpinWheelSO Wheel => spinWheelDataSO.GetSpinWheelSO(currentSelectedSpinType)!;

    public override bool HasClaimAvailable => IsOffered && CanActivateFreeSpin();

    /// <summary>When the next free spin comes. While there is one, nothing counts down.</summary>
    public override EndTime EndsAt => CanActivateFreeSpin() ? EndTime.Never : FreeSpinAfter(LastFreeSpinDateTime);

    protected override EventStatus Status => HasClaimAvailable ? EventStatus.canCollect : EventStatus.completedAndCollected;

    // A spin in the far future was made by a wrong clock, and must not lock the wheel.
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
    /// The first moment at which as many hours have passed as whole hours are left in the day, and at least one: a spin at 10:00 is
    /// followed by one at 17:00. It then waits for the player.
    /// </summary>
    public static DateTime FreeSpinAfter(DateTime last)
    {
        for (var hour = last.Date.AddHours(last.Hour); ; hour = hour.AddHours(1))
        {
            var due = last.AddHours(Math.Max(1, 23 - hour.Hour));
            if (due < hour.AddHours(1)) return due > hour ? due : hour;
        }
    }

    public override void InitializeBasicEvent() => StartTimer();

    public bool CanActivateFreeSpin() => FreeSpinCount > 0 || IsWaitOver;

    /// <summary>Selects a special wheel, if there is such a one. Any form of the standard wheel selects the form that is due.</summary>
    public void SetAndInitSpin(SpinWheelType type) =>
        selected = type is SpinWheelType.DIAMOND or SpinWheelType.BOOSTER && spinWheelDataSO.GetSpinWheelSO(type) is not null ? type : null;

    /// <summary>
    /// Picks a slot of the wheel that the player sees, pays it and uses the spin up, in one write. Null: he has no such spin.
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
        if (!isDue || wheel.GetProbability(Game.DiceFor("spin wheel")) is not { } slot) return null;
        if (Game.Rewards.Claim([wheel.RewardOf(slot)], () => true, () => OnSpinEnd(type)) is not { } granted) return null;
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

    /// <summary>For testers: the wait is over.</summary>
    public void RemoveTimerKey() => LastFreeSpinDateTime = default;

    /// <summary>The inbox hears of the next free spin as it comes.</summary>
    private void StartTimer()
    {
        timerRoutine?.Dispose();
        if (!CanActivateFreeSpin())
            Game.Timers.CountDown(EndsAt.LeftAt(Game.Calendar.Now), timerRoutine = new(Events.App.Life), SetStatus);
    }

    private void OnSpinEnd(SpinWheelType type)
    {
        // The spin that came with time goes before those in store, which keep. A new player's first is the one in his store.
        var isFromStore = type == SpinWheelType.FREE ? !IsWaitOver || LastFreeSpinDateTime == default : type != SpinWheelType.WATCHAD;
        if (isFromStore) ChangeFreeSpinCount(isIncrease: false);
        if (type == SpinWheelType.FREE)
        {
            LastFreeSpinDateTime = Game.Days.Now;
            IsAdWatchAvalible = true;
        }
        else if (type == SpinWheelType.WATCHAD) IsAdWatchAvalible = false;
    }
}
