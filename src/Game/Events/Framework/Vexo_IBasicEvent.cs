using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// The rules of an event. They live as long as the game runs, and know the save and the calendar, but no stage. Override what the
/// event needs: every hook comes inside a write, and one that fails is taken back and costs no other event.
/// </summary>
public abstract class Vexo_IBasicEvent
{
    public GameRoot Game { get; }

    public Vexo_EventsStarterController Events { get; }

    public WeekMonthlyEventTimer Timer { get; }

    public string EventName => Timer.EventName;

    /// <summary>What the inbox knows of it. It is kept up to date by itself.</summary>
    public EventInfo thisEvent { get; }

    /// <summary>Points that are booked and have not yet flown to its button. Add to it; the next homecoming shows and clears it.</summary>
    public int LastAddedProgress { get; set; }

    /// <summary>What the level under way has gathered. A win hands it to <see cref="OnPointsWon"/>, any other end loses it.</summary>
    public LevelTally Tally { get; }

    /// <summary>Whether the player has looked at it in this period.</summary>
    public bool IsOpenOnce => Store.CheckIsOpenOnce(EventName);

    /// <summary>Whether it is there to be played now: it has a button, a card and a line in the news.</summary>
    public virtual bool IsOffered => Timer.IsEventActiveAndUnlocked;

    /// <summary>
    /// So many levels have to be won to start it with any hope, or to finish what is under way. 0: there is something else to do in it.
    /// </summary>
    public virtual int WinsNeeded => 0;

    /// <summary>
    /// Fewer levels are left. Until more come it invites nobody, takes nothing and starts nothing; what was won is still paid.
    /// </summary>
    public bool IsWaitingForLevels => WinsNeeded > 0 && !Events.App.Levels.AreLeft(WinsNeeded);

    /// <summary>Something waits for the player: its button has a dot, and stays after the event's end.</summary>
    public virtual bool HasClaimAvailable => PendingRewards.Count > 0;

    /// <summary>Whether its button stays after its end.</summary>
    public virtual bool UnlockedEventCondition => HasClaimAvailable;

    /// <summary>What can be claimed without opening the event, as the inbox does. <see cref="MarkCollected"/> belongs to it.</summary>
    public virtual RewardList PendingRewards => [];

    /// <summary>Whether what waits is a reward. A lost result and a free game wait, too.</summary>
    public virtual bool IsRewardWaiting => PendingRewards.Count > 0;

    /// <summary>What its countdowns count to.</summary>
    public virtual EndTime EndsAt => Timer.EndsAt;

    /// <summary>Between two of its times, until the next; null when there is none.</summary>
    public virtual TimeSpan? UntilNext => Timer.UntilNext;

    /// <summary>What a player who leaves the level now is told that he loses.</summary>
    public virtual int AtStake => FetchEventProgress();

    /// <summary>What he is told in its place, where the level's loss takes what earlier ones have brought: "2/3".</summary>
    public virtual string? StandingAtStake => null;

    /// <summary>The goal whose amounts rise in a <see cref="Vexo_EventProgressAnimationView"/>; null while it counts none.</summary>
    public virtual EventGoalTarget? CountedGoal => null;

    /// <summary>When it hears of a level, among all listeners.</summary>
    public virtual int ListenerOrder => LevelListenerOrder.RunningEvents;

    protected Vexo_CheckEventActivateDeActivate Store => Events.Store;

    /// <summary>Whether the inbox says so: a lost result waits for the player too, but is no reward.</summary>
    protected virtual bool HasNewsFeedClaim => HasClaimAvailable;

    /// <summary>Whether the news invites to it. Override it where the player may be done long before the event ends.</summary>
    protected virtual bool IsInviting => IsOffered && !IsWaitingForLevels;

    protected virtual EventStatus Status => (IsInviting, HasNewsFeedClaim) switch
    {
        _ when !Timer.IsEventIsUnlocked => EventStatus.notRunning,
        (true, true) => EventStatus.activeAndCanCollect,
        (true, false) => EventStatus.active,
        (false, true) => EventStatus.completedAndCanCollect,
        _ => EventStatus.notActive,
    };

    /// <summary>What the inbox's card does while there is nothing to claim on it.</summary>
    internal Action? UnlockButtonClickEvent { get; set; }

    private string SeenKey => $"{EventName}_LatestPeriod";

    private readonly List<Action> putAway = [];
    private Func<string>? deed;

    /// <param name="eventName">Its row in the calendar: one of <see cref="EventKeys"/>.</param>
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
        Game.CloudSave.UserData.Follow(EventName, texts: [SeenKey], isRestless: true);
    }

    /// <summary>Null for an event that has no number.</summary>
    public virtual EventsNames? GetMyName() => null;

    /// <summary>Whether it hears of levels now.</summary>
    public virtual bool IsEventRunning() => IsOffered;

    /// <summary>Whether what a won level has gathered is kept.</summary>
    public virtual bool CanCollectProgress() => IsEventRunning();

    /// <summary>For the bar on its button and its card, and for what a leaving player is told that he loses. Null: no bar.</summary>
    public virtual EventStateData? GetEventStateData() => null;

    /// <summary>What the level under way would add to it.</summary>
    public virtual int FetchEventProgress() => Tally.ScoreAmount;

    /// <summary>Grants and marks <see cref="PendingRewards"/> in one write. Null when there are none.</summary>
    public Granted? CollectEventRewards() => PendingRewards is { Count: > 0 } due ? Game.Rewards.Claim(due, () => true, Collected) : null;

    /// <summary>Notes that the player has opened the event in this period.</summary>
    public void IsOpenOnceCalled() => Store.SetIsOpenOnce(EventName);

    /// <summary>Tells the inbox how the event stands, if that has changed. The inbox asks by itself while it is open.</summary>
    public void SetStatus()
    {
        var status = Status;
        var due = PendingRewards;
        var isSame = status == thisEvent.status && due.SequenceEqual(thisEvent.rewardDataIfCanCollect);
        thisEvent.status = status;
        thisEvent.rewardDataIfCanCollect = due;
        thisEvent.eventAction = due.Count > 0 ? Collected : UnlockButtonClickEvent;
        if (!isSame) Game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
    }

    /// <summary>At the start, on coming home, at midnight, before a win is told and when the player's data has changed.</summary>
    public virtual void InitializeBasicEvent()
    {
    }

    /// <summary>
    /// On coming home while it <see cref="IsWaitingForLevels"/>: what is under way can't be finished any more, and closes without a loss.
    /// </summary>
    public virtual void CallOff()
    {
    }

    /// <summary>Once for each period, as soon as the player is there and has its level.</summary>
    public virtual void OnPeriodBegan(EventPeriod period)
    {
    }

    /// <summary>Once for each period that began: at its midnight, or at the next start of the game.</summary>
    public virtual void OnPeriodEnded(EventPeriod period)
    {
    }

    /// <summary>This and all below come only while it <see cref="IsEventRunning"/>. See <see cref="ILevelListener"/>.</summary>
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

    /// <summary>The player's level is the next one already, and an event that this win has unlocked hears of it.</summary>
    public virtual void OnLevelWin(LevelOutcome outcome)
    {
    }

    /// <summary>What its <see cref="Tally"/> has gathered: at the win, and once more for the fireworks.</summary>
    public virtual void OnPointsWon(int points)
    {
    }

    public virtual void OnLevelLose(LevelOutcome outcome)
    {
    }

    /// <summary>Counts as a loss, unless the event says otherwise.</summary>
    public virtual void OnLevelQuit(LevelOutcome outcome) => OnLevelLose(outcome);

    /// <summary>See <see cref="Vexo_EventsStarterController.onGameEventTargetRaise"/>.</summary>
    public virtual void OnGameEventTarget(EventGoalTarget goal, int amount)
    {
    }

    /// <summary>Stores that <see cref="PendingRewards"/> are taken. It grants nothing: whoever calls it does, in the same write.</summary>
    protected virtual void MarkCollected()
    {
    }

    /// <summary>A record for each period, which follows the player to other devices. Call it in the constructor.</summary>
    /// <param name="owes">Whether a record whose period is over must wait for the player. Without it none does.</param>
    /// <param name="key">Where its JSON is stored, if not as the event's "_Record".</param>
    /// <param name="pointsOf">How far the player is: of two devices, that with more goes on. All else is no news to the other.</param>
    protected PeriodRecord<T> Keep<T>(Func<Dated<T>, bool>? owes = null, string? key = null, Func<T, int>? pointsOf = null)
        where T : class, new()
    {
        key ??= EventName + Vexo_CheckEventActivateDeActivate.RecordSuffix;
        var record = new PeriodRecord<T>(Game, Store, Timer, key, owes ?? (_ => false), pointsOf);
        putAway.Add(record.PutAway);
        deed = () => record.Deed;
        return record;
    }

    /// <summary>For a mark: what is paid belongs to the period of the record, as all that the inbox pays does.</summary>
    protected void NameDeed()
    {
        if (deed is not null) Game.PaidDeeds.Name(deed());
    }

    /// <summary>Catches up with the calendar.</summary>
    internal void Check()
    {
        var seen = EventPeriod.Parse(Game.SPrefs.GetString(SeenKey));
        var now = Timer.Period;
        if (!Timer.IsEventIsUnlocked)
        {
            // A level that can't be read is no reason to take anything away.
            if (seen is null || Game.SPrefs.GetInt(DBKeys.Level) <= 0) return;
            Store.DeleteEventKeys(EventName, isDeleteClaimedrewards: true, hasDeleteRecord: true);
            Game.SPrefs.DeleteKey(SeenKey);
        }
        else if (seen?.Id != now?.Id)
        {
            if (seen is { } ended) OnPeriodEnded(ended);
            putAway.ForEach(one => one());
            Game.SPrefs.SetString(SeenKey, now?.ToText() ?? "");
            LastAddedProgress = 0;
            if (now is { } begun) OnPeriodBegan(begun);
        }
    }

    private void Collected()
    {
        NameDeed();
        MarkCollected();
        Game.SPrefs.AfterWrite(SetStatus);
    }
}
