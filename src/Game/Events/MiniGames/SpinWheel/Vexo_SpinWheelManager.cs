using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A free spin every day, one more for an advertisement after it, and those that likes have earned.</summary>
public sealed class Vexo_SpinWheelManager : Vexo_IBasicEvent
{
    private const string WatchAdKey = "SpinWatchAd";

    /// <summary>A spin has been paid.</summary>
    public event Action<Vexo_SpinWheelSO, int>? onSpinWheelUsed;

    public Vexo_SpinWheelDataSO Data { get; }

    /// <summary>In store, beside the day's.</summary>
    public int FreeSpinCount
    {
        get => Game.SPrefs.GetInt(DBKeys.FREE_SPIN_COUNT_KEY, 1);
        private set => Game.SPrefs.SetInt(DBKeys.FREE_SPIN_COUNT_KEY, Math.Max(0, value));
    }

    public bool IsAdWatchAvalible
    {
        get => Game.SPrefs.GetInt(WatchAdKey) == 0;
        private set => Game.SPrefs.SetInt(WatchAdKey, value ? 0 : 1);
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

    public Vexo_SpinWheelSO Wheel => Data.GetSpinWheelSO(currentSelectedSpinType)!;

    public override bool HasClaimAvailable => IsOffered && CanActivateFreeSpin();

    /// <summary>When the next free spin comes; null while there is one.</summary>
    public override DateTime? EndsAt => CanActivateFreeSpin() ? null : Game.Days.Tomorrow;

    protected override EventStatus Status => HasClaimAvailable ? EventStatus.canCollect : EventStatus.completedAndCollected;

    private bool IsTodaysSpinLeft => DateOnly.FromDateTime(LastFreeSpinDateTime) != Game.Days.Today;

    private SpinWheelType? selected;

    public Vexo_SpinWheelManager(Vexo_EventsStarterController events, Vexo_SpinWheelDataSO data) : base(events, EventKeys.SpinWheel) =>
        (Data, thisEvent.eventCollectMessage) = (data, "SpinWheel/Waiting");

    public bool CanActivateFreeSpin() => FreeSpinCount > 0 || IsTodaysSpinLeft;

    /// <summary>Selects a special wheel, if there is such a one. Any form of the standard wheel selects the form that is due.</summary>
    public void SetAndInitSpin(SpinWheelType type) =>
        selected = type is SpinWheelType.DIAMOND or SpinWheelType.BOOSTER && Data.GetSpinWheelSO(type) is not null ? type : null;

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
        onSpinWheelUsed?.Invoke(wheel, slot);
        return (slot, granted);
    }

    public void ChangeFreeSpinCount(bool isIncrease)
    {
        FreeSpinCount += isIncrease ? 1 : -1;
        Game.SPrefs.AfterWrite(SetStatus);
    }

    /// <summary>For testers: the day's spin is there again.</summary>
    public void RemoveTimerKey() => LastFreeSpinDateTime = default;

    private void OnSpinEnd(SpinWheelType type)
    {
        // The day's spin goes before those in store, which keep. The one that a new player has in store is his first day's.
        var isFromStore = type == SpinWheelType.FREE ? !IsTodaysSpinLeft || LastFreeSpinDateTime == default : type != SpinWheelType.WATCHAD;
        if (isFromStore) ChangeFreeSpinCount(isIncrease: false);
        if (type == SpinWheelType.FREE) (LastFreeSpinDateTime, IsAdWatchAvalible) = (Game.Days.Now, true);
        else if (type == SpinWheelType.WATCHAD) IsAdWatchAvalible = false;
    }
}
