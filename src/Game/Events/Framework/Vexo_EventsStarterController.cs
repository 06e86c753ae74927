using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>Holds all events, keeps them in step with the calendar, and tells those that run what the player does.</summary>
public sealed partial class Vexo_EventsStarterController
{
    /// <summary>In this order a player who leaves a level sees what it would have brought. All others follow.</summary>
    private static readonly string[] StakeOrder =
    [
        EventKeys.BoosterFeast, EventKeys.TaskHunt, EventKeys.SpringMasters, EventKeys.CookRush, EventKeys.BombDash, EventKeys.SeasonPass,
    ];

    public GameApp App { get; }

    public EventCalendarData Calendar { get; }

    public Vexo_CheckEventActivateDeActivate Store { get; }

    public Vexo_GameTimeRecord GameTimeRecord { get; }

    /// <summary>The player has done something that a goal may count. Tasks, help and spent coins are raised here by themselves.</summary>
    public Signal<(EventGoalTarget Goal, int Amount)> onGameEventTargetRaise { get; }

    public IReadOnlyList<Vexo_IBasicEvent> AllMyEventsGameObject { get; private set; } = [];

    /// <summary>As of the last check, or the last start or end of a level.</summary>
    public IReadOnlyList<Vexo_IBasicEvent> myRunningEvents { get; private set; } = [];

    /// <summary>The events that the player can see, in the calendar's order.</summary>
    public IReadOnlyList<Vexo_MyEventsInitializer> Shown { get; private set; } = [];

    /// <summary>The rows that the calendar draws: those of features that are in the game.</summary>
    public IEnumerable<EventSchedule> Announced => Calendar.Events.Where(row => announced.Contains(row.EventName));

    private GameRoot Game => App.Game;

    private readonly HashSet<string> announced = [];
    private bool isChecking;

    public Vexo_EventsStarterController(GameApp app, EventCalendarData calendar)
    {
        App = app;
        Calendar = calendar;
        Store = new(app.Game, calendar);
        GameTimeRecord = new(app);
        onGameEventTargetRaise = new(Game.Log, nameof(onGameEventTargetRaise));
        var hub = Game.Vexo_GameDelegates;
        var life = app.Life;
        app.Sockets.LevelListeners.Add(new BeforeAll(this), LevelListenerOrder.EventCheck);
        app.SceneController.Entered.Listen(scene =>
        {
            if (scene != MyScenes.LevelScene) return;
            CheckForTodayEvents();
            Each(AllMyEventsGameObject.Where(one => one.IsWaitingForLevels), one => one.CallOff());
        }, life);
        if (!Game.Calendar.IsServerTimeFatchComplete) Game.Clocks.Real.Run(CheckOnceTheTimeIsKnown(), life);
        Game.Days.OnNewDay(CheckForTodayEvents, life);
        hub.onUserDataChaged.Listen(CheckForTodayEvents, life);
        hub.onUserDataParsed.Listen(() => Each(AllMyEventsGameObject, one => (one as OnlineEvent)?.OnPlayerDataParseComplete()), life);
        hub.onAreaTaskDone.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.TaskComplete, 1), life);
        hub.onSendHeartHelp.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.sendHelp, 1), life);
        hub.onRequestHeartHelp.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.requestedHelp, 1), life);
        hub.onCurrencyChange.Listen(change =>
        {
            if (change is (RewardTypes.Coin, < 0)) RaiseOnGameEventTargetRaise(EventGoalTarget.spendCoin, -change.Amount);
        }, life);
    }

    /// <summary>From now on the event follows the calendar and hears of levels. <see cref="Show"/> does this too.</summary>
    public T AddEvent<T>(T rules) where T : Vexo_IBasicEvent
    {
        if (AllMyEventsGameObject.Contains(rules)) return rules;
        AllMyEventsGameObject = [.. AllMyEventsGameObject, rules];
        App.Sockets.LevelListeners.Add(new EventLevelListener(rules), rules.ListenerOrder);
        // Another event may ask for the same: where it stands is told beside its own picture.
        App.Sockets.LevelStakes.Add(() => StakeOf(rules) is not { } stake ? null
            : rules.StandingAtStake is { } standing ? new(rules.thisEvent.eventIconSprite, stake.addedProgress) { Standing = standing }
            : new(stake.targetDisplayImage, stake.addedProgress, stake.dropItemType),
            Array.IndexOf(StakeOrder, rules.EventName) is >= 0 and var place ? place : StakeOrder.Length);
        Check([rules]);
        return rules;
    }

    /// <summary>Gives an event its button, its card, its bar in the calendar, shows on coming home and its testers' actions.</summary>
    public Vexo_MyEventsInitializer Show(Vexo_IBasicEvent rules, EventFace face)
    {
        var shown = new Vexo_MyEventsInitializer(rules, face);
        Shown = [.. Shown.Append(shown).OrderBy(one => one.Order)];
        announced.Add(rules.EventName);
        AddEvent(rules);
        return shown;
    }

    /// <summary>For what has its level and its days from the calendar, and is drawn there, but keeps its own rules and button.</summary>
    public WeekMonthlyEventTimer Announce(string eventName)
    {
        announced.Add(eventName);
        return Store.GetTimerInstance(eventName);
    }

    public T? GetEvent<T>() where T : Vexo_IBasicEvent => AllMyEventsGameObject.OfType<T>().FirstOrDefault();

    public void CheckForTodayEvents() => Check(AllMyEventsGameObject);

    public void RaiseOnGameEventTargetRaise(EventGoalTarget goal, int amount)
    {
        FindRunning();
        Each(myRunningEvents, one => one.OnGameEventTarget(goal, amount));
        onGameEventTargetRaise.Raise((goal, amount));
    }

    /// <summary>The running events to which the level under way would add something.</summary>
    public List<EventStateData> GetEventStateDataOfRunningEvent() => [.. myRunningEvents.Select(StakeOf).OfType<EventStateData>()];

    /// <summary>For testers, tests and scenes: a new period begins at this moment, whatever the calendar says.</summary>
    public void BeginNow(string eventName, int days = 3)
    {
        EndNow(eventName);
        Store.GetTimerInstance(eventName).BeginTrial(days);
        Store.DeleteEventKeys(eventName, isDeleteClaimedrewards: false, hasDeleteRecord: false);
        Store.ForgetOpenOnce(eventName);
        CheckForTodayEvents();
    }

    /// <summary>For testers, tests and scenes: the period is over at this moment.</summary>
    public void EndNow(string eventName)
    {
        Store.GetTimerInstance(eventName).EndPeriod();
        CheckForTodayEvents();
    }

    /// <summary>Every event tells the inbox how it stands now.</summary>
    public void SetStatus() => Each(AllMyEventsGameObject, one => one.SetStatus());

    private EventStateData? StakeOf(Vexo_IBasicEvent rules) =>
        myRunningEvents.Contains(rules) && rules.AtStake is > 0 and var added && rules.GetEventStateData() is { } state
            ? state with { addedProgress = added } : null;

    // The start does not wait for a server that is slow or away, so the player may be at home by then.
    private IEnumerable<Wait> CheckOnceTheTimeIsKnown()
    {
        yield return Wait.Until(() => Game.Calendar.IsServerTimeFatchComplete);
        CheckForTodayEvents();
    }

    // Nothing begins or ends by a clock that the server is about to put right.
    private void Check(IReadOnlyList<Vexo_IBasicEvent> some)
    {
        if (!Game.Calendar.IsServerTimeFatchComplete) return;
        var isOutermost = !isChecking;
        if (!isOutermost && some == AllMyEventsGameObject) return;
        isChecking = true;
        Each(some, one =>
        {
            one.Check();
            one.InitializeBasicEvent();
        });
        isChecking = !isOutermost;
        FindRunning();
        Game.SPrefs.AfterWrite(() => Each(some, one => one.SetStatus()));
    }

    private void FindRunning() =>
        myRunningEvents = [.. AllMyEventsGameObject.Where(one => App.Try($"The event {one.EventName}", one.IsEventRunning))];

    private void Each(IEnumerable<Vexo_IBasicEvent> some, Action<Vexo_IBasicEvent> tell)
    {
        foreach (var one in some) App.Try($"The event {one.EventName}", () => Game.SPrefs.InOneWrite(() => tell(one)));
    }

    private sealed class BeforeAll(Vexo_EventsStarterController events) : ILevelListener
    {
        public void LevelStarted(int level) => events.CheckForTodayEvents();

        public void LevelEnded(LevelOutcome outcome)
        {
            if (outcome.IsWon) events.CheckForTodayEvents();
            else events.FindRunning();
        }
    }
}
