using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// The rules of an event. They exist as long as the game runs, and use the save and the calendar, but no stage. Override the hooks that
/// the event needs. Each hook runs inside a write; if it fails, the write is undone and other events are unaffected.
/// </summary>
public abstract class Vexo_IBasicEvent
{
    public GameRoot Game { get; }

    public Vexo_EventsStarterController Events { get; }

    public WeekMonthlyEventTimer Timer { get; }

    public string EventName => Timer.EventName;

    /// <summary>The event's entry in the inbox. It is updated automatically.</summary>
    public EventInfo thisEvent { get; }

    /// <summary>Points that are stored but haven't flown to the button yet. The next homecoming shows them and resets this.</summary>
    public int LastAddedProgress { get; set; }

    /// <summary>The points of the current level. A win passes them to <see cref="OnPointsWon"/>; any other end discards them.</summary>
    public LevelTally Tally { get; }

    /// <summary>Whether the player has opened the event in this period.</summary>
    public bool IsOpenOnce => Store.CheckIsOpenOnce(EventName);

    /// <summary>Whether the event can be played now. An event that can be played has a button, a card and an entry in the inbox.</summary>
    public virtual bool IsOffered => Timer.IsEventActiveAndUnlocked;

    /// <summary>
    /// The number of wins that the player needs to have a chance in the event, or to finish what they have started. 0 if there is something
    /// to do without winning.
    /// </summary>
    public virtual int WinsNeeded => 0;

    /// <summary>
    /// Whether fewer levels are left than <see cref="WinsNeeded"/>. Until there are more, the event invites nobody and starts nothing, but
    /// still pays what was won.
    /// </summary>
    public bool IsWaitingForLevels => WinsNeeded > 0 && !Events.App.Levels.AreLeft(WinsNeeded);

    /// <summary>Whether something can be claimed. The button then has a dot, and stays after the event's end.</summary>
    public virtual bool HasClaimAvailable => PendingRewards.Count > 0;

    /// <summary>Whether the button stays after the event's end.</summary>
    public virtual bool UnlockedEventCondition => HasClaimAvailable;

    /// <summary>
    /// The rewards that can be claimed without opening the event, as in the inbox. Override <see cref="MarkCollected"/> too.
    /// </summary>
    public virtual RewardList PendingRewards => [];

    /// <summary>Whether there is a reward to claim, and not just a lost result or a free game.</summary>
    public virtual bool IsRewardWaiting => PendingRewards.Count > 0;

    /// <summary>The time that its countdowns show.</summary>
    public virtual EndTime EndsAt => Timer.EndsAt;

    /// <summary>The time until the next period. Null if there is none.</summary>
    public virtual TimeSpan? UntilNext => Timer.UntilNext;

    /// <summary>The points that the player loses by leaving the level now.</summary>
    public virtual int AtStake => FetchEventProgress();

    /// <summary>Shown instead of <see cref="AtStake"/> if losing the level also loses earlier progress, such as "2/3".</summary>
    public virtual string? StandingAtStake => null;

    /// <summary>The goal that the event counts now. Null for none.</summary>
    public virtual EventGoalTarget? CountedGoal => null;

    /// <summary>The event's position among all level listeners.</summary>
    public virtual int ListenerOrder => LevelListenerOrder.RunningEvents;

    protected Vexo_CheckEventActivateDeActivate Store => Events.Store;

    /// <summary>Whether the inbox announces a reward. Override it if <see cref="HasClaimAvailable"/> can also mean a lost result.</summary>
    protected virtual bool HasNewsFeedClaim => HasClaimAvailable;

    /// <summary>
    /// Whether the inbox invites the player to the event. Override it if the player may be finished long before the event ends.
    /// </summary>
    protected virtual bool IsInviting => IsOffered && !IsWaitingForLevels;

    protected virtual EventStatus Status => (IsInviting, HasNewsFeedClaim) switch
    {
        _ when !Timer.IsEventIsUnlocked => EventStatus.notRunning,
        (true, true) => EventStatus.activeAndCanCollect,
        (true, false) => EventStatus.active,
        (false, true) => EventStatus.completedAndCanCollect,
        _ => EventStatus.notActive,
    };

    /// <summary>The action of the inbox card while there is nothing to claim on it.</summary>
    internal Action? UnlockButtonClickEvent { get; set; }

    private string LastPeriodKey => $"{EventName}_LatestPeriod";

    private readonly List<Action> archiveActions = [];
    private Func<string>? deed;

    /// <param name="eventName">The event's name in the calendar: one of <see cref="EventKeys"/>.</param>
    protected Vexo_IBasicEvent(Vexo_EventsStarterController events, string eventName)
    {
        Events = events;
        Game = events.App.Game;
        Timer = events.Store.GetTimerInstance(eventName);
        Tally = new(OnPointsWon);
        thisEvent = new()
        {
            eventName = Timer.Schedule.Title,
            eventIconSprite = Timer.Schedule.Picture,
            eventInviteMessage = "Events/Invite",
            eventCollectMessage = "Events/Collect",
        };
        Game.CloudSave.UserData.Follow(EventName, texts: [LastPeriodKey], changesByItself: true);
    }

    /// <summary>The number that identifies the event in stored data. Null if the event has no number.</summary>
    public virtual EventsNames? GetMyName() => null;

    /// <summary>Whether the event listens to levels now.</summary>
    public virtual bool IsEventRunning() => IsOffered;

    /// <summary>Whether the points of a won level are kept.</summary>
    public virtual bool CanCollectProgress() => IsEventRunning();

    /// <summary>The progress shown on the button, on the card and to a player who leaves a level. Null for no bar.</summary>
    public virtual EventStateData? GetEventStateData() => null;

    /// <summary>The progress that the current level would add.</summary>
    public virtual int FetchEventProgress() => Tally.ScoreAmount;

    /// <summary>Grants <see cref="PendingRewards"/> and marks them as collected in one write. Returns null if there are none.</summary>
    public Granted? CollectEventRewards() =>
        PendingRewards is { Count: > 0 } due ? Game.Rewards.Claim(due, isDue: () => true, mark: OnCollected) : null;

    /// <summary>Stores that the player has opened the event in this period.</summary>
    public void IsOpenOnceCalled() => Store.SetIsOpenOnce(EventName);

    /// <summary>Reports the event's status to the inbox if it has changed. An open inbox calls this by itself.</summary>
    public void SetStatus()
    {
        var status = Status;
        var due = PendingRewards;
        var isSame = status == thisEvent.status && due.SequenceEqual(thisEvent.rewardDataIfCanCollect);
        thisEvent.status = status;
        thisEvent.rewardDataIfCanCollect = due;
        thisEvent.eventAction = due.Count > 0 ? OnCollected : UnlockButtonClickEvent;
        if (!isSame) Game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
    }

    /// <summary>
    /// Called when the game starts, on coming home, at midnight, before a win is reported, and when the player's data has changed.
    /// </summary>
    public virtual void InitializeBasicEvent()
    {
    }

    /// <summary>
    /// Called on coming home while the event <see cref="IsWaitingForLevels"/>. Ends a race or match that the player can't finish any more,
    /// without counting it as a loss.
    /// </summary>
    public virtual void CallOff()
    {
    }

    /// <summary>Called once for each period, as soon as the player is in the game and has reached the event's level.</summary>
    public virtual void OnPeriodBegan(EventPeriod period)
    {
    }

    /// <summary>Called once for each period that began: at the midnight that ends it, or at the next start of the game.</summary>
    public virtual void OnPeriodEnded(EventPeriod period)
    {
    }

    /// <summary>
    /// The hooks from here to <see cref="OnGameEventTarget"/> are called only while <see cref="IsEventRunning"/>. See
    /// <see cref="ILevelListener"/>.
    /// </summary>
    public virtual void OnLevelStart(int level)
    {
    }

    public virtual void DropDestroyed(DropItemType drop)
    {
    }

    public virtual void BoosterUsed(Match3BoosterType booster)
    {
    }

    public virtual void PowerUpCreated(DropItemType type)
    {
    }

    public virtual void PowerUpFired(DropItemType type)
    {
    }

    public virtual void SwapMade(SwapType swap)
    {
    }

    public virtual void MultiColorBoosterUsed(SwapType swap, int squares)
    {
    }

    /// <summary>Called when the player's level is already the next one. An event that this win has unlocked is called too.</summary>
    public virtual void OnLevelWin(LevelOutcome outcome)
    {
    }

    /// <summary>Called at the win with the points of the <see cref="Tally"/>, and after the fireworks with those added since.</summary>
    public virtual void OnPointsWon(int points)
    {
    }

    public virtual void OnLevelLose(LevelOutcome outcome)
    {
    }

    /// <summary>Called when the player leaves a level, which counts as a loss by default.</summary>
    public virtual void OnLevelQuit(LevelOutcome outcome) => OnLevelLose(outcome);

    /// <summary>See <see cref="Vexo_EventsStarterController.onGameEventTargetRaise"/>.</summary>
    public virtual void OnGameEventTarget(EventGoalTarget goal, int amount)
    {
    }

    /// <summary>Stores that <see cref="PendingRewards"/> were collected. The caller grants them in the same write.</summary>
    protected virtual void MarkCollected()
    {
    }

    /// <summary>
    /// Makes the object that stores a record for each period and syncs it to the player's other devices. Call this in the constructor.
    /// </summary>
    /// <param name="owes">Whether the record of a past period has something to claim and must be kept. By default, no record has.</param>
    /// <param name="key">The name to store it under. The default is the event's name with "_Record".</param>
    /// <param name="pointsOf">The player's progress. When two devices differ, the record with more points wins.</param>
    protected PeriodRecord<T> Keep<T>(Func<Dated<T>, bool>? owes = null, string? key = null, Func<T, int>? pointsOf = null)
        where T : class, new()
    {
        key ??= EventName + Vexo_CheckEventActivateDeActivate.RecordSuffix;
        var record = new PeriodRecord<T>(Game, Store, Timer, key, owes ?? (_ => false), pointsOf);
        archiveActions.Add(record.Archive);
        deed = () => record.Deed;
        return record;
    }

    /// <summary>Sets the record's period as the deed of the current write, so that it is paid once across all devices.</summary>
    protected void NameDeed()
    {
        if (deed is not null) Game.PaidDeeds.SetDeed(deed());
    }

    /// <summary>Starts or ends a period if the calendar says so.</summary>
    internal void Check()
    {
        var lastPeriod = EventPeriod.Parse(Game.SPrefs.GetString(LastPeriodKey));
        var currentPeriod = Timer.Period;
        if (!Timer.IsEventIsUnlocked)
        {
            // Nothing is deleted if the player's level can't be read.
            if (lastPeriod is null || Game.SPrefs.GetInt(DBKeys.Level) <= 0) return;
            Store.DeleteEventKeys(EventName, isDeleteClaimedrewards: true, hasDeleteRecord: true);
            Game.SPrefs.DeleteKey(LastPeriodKey);
        }
        else if (lastPeriod?.Id != currentPeriod?.Id)
        {
            if (lastPeriod is { } ended) OnPeriodEnded(ended);
            archiveActions.ForEach(archive => archive());
            Game.SPrefs.SetString(LastPeriodKey, currentPeriod?.ToText() ?? "");
            LastAddedProgress = 0;
            if (currentPeriod is { } begun) OnPeriodBegan(begun);
        }
    }

    private void OnCollected()
    {
        NameDeed();
        MarkCollected();
        Game.SPrefs.AfterWrite(SetStatus);
    }
}
