using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>Holds all events, starts and ends them by the calendar, and reports the player's actions to the running ones.</summary>
public sealed partial class Vexo_EventsStarterController
{
    /// <summary>The order in which a player who leaves a level sees what they would lose. All other events follow.</summary>
    private static readonly string[] StakeOrder =
    [
        EventKeys.BoosterFeast, EventKeys.TaskHunt, EventKeys.SpringMasters, EventKeys.CookRush, EventKeys.BombDash, EventKeys.SeasonPass,
    ];

    public GameApp App { get; }

    public EventCalendarData Calendar { get; }

    public Vexo_CheckEventActivateDeActivate Store { get; }

    public Vexo_GameTimeRecord GameTimeRecord { get; }

    /// <summary>
    /// Raised when the player has done something that a goal may count. This class raises it for tasks, for lives that the player sends or
    /// asks for, and for spent coins.
    /// </summary>
    public Signal<(EventGoalTarget Goal, int Amount)> onGameEventTargetRaise { get; }

    public IReadOnlyList<Vexo_IBasicEvent> AllMyEventsGameObject { get; private set; } = [];

    /// <summary>The events that were running at the last update.</summary>
    public IReadOnlyList<Vexo_IBasicEvent> myRunningEvents { get; private set; } = [];

    /// <summary>The events with a button or a card, in the order of the calendar.</summary>
    public IReadOnlyList<Vexo_MyEventsInitializer> Shown { get; private set; } = [];

    /// <summary>The rows that the calendar panel shows: those whose feature is plugged in.</summary>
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
        app.Sockets.LevelListeners.Add(new RunningEventsUpdater(this), LevelListenerOrder.EventCheck);

        var life = app.Life;
        app.SceneController.Entered.Listen(scene =>
        {
            if (scene != MyScenes.LevelScene) return;
            CheckForTodayEvents();
            // Ends races and matches that the player can't finish, because too few levels are left.
            CallEach(AllMyEventsGameObject.Where(one => one.IsWaitingForLevels), one => one.CallOff());
        }, life);
        if (!Game.Calendar.IsServerTimeFatchComplete) Game.Clocks.Real.Run(CheckOnceTheTimeIsKnown(), life);
        Game.Days.OnNewDay(CheckForTodayEvents, life);

        var hub = Game.Vexo_GameDelegates;
        hub.onUserDataChaged.Listen(CheckForTodayEvents, life);
        hub.onUserDataParsed.Listen(() => CallEach(AllMyEventsGameObject, one => (one as OnlineEvent)?.OnPlayerDataParseComplete()), life);
        hub.onAreaTaskDone.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.TaskComplete, 1), life);
        hub.onSendHeartHelp.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.sendHelp, 1), life);
        hub.onRequestHeartHelp.Listen(() => RaiseOnGameEventTargetRaise(EventGoalTarget.requestedHelp, 1), life);
        hub.onCurrencyChange.Listen(change =>
        {
            if (change is (RewardTypes.Coin, < 0)) RaiseOnGameEventTargetRaise(EventGoalTarget.spendCoin, -change.Amount);
        }, life);
    }

    /// <summary>Makes the event follow the calendar and listen to levels. <see cref="Show"/> does this too.</summary>
    public T AddEvent<T>(T rules) where T : Vexo_IBasicEvent
    {
        if (AllMyEventsGameObject.Contains(rules)) return rules;
        AllMyEventsGameObject = [.. AllMyEventsGameObject, rules];
        App.Sockets.LevelListeners.Add(new EventLevelListener(rules), rules.ListenerOrder);
        var stakeOrder = Array.IndexOf(StakeOrder, rules.EventName);
        if (stakeOrder < 0) stakeOrder = StakeOrder.Length;
        App.Sockets.LevelStakes.Add(() => ShownStakeOf(rules), stakeOrder);
        Check([rules]);
        return rules;
    }

    /// <summary>Adds the event, with its button, card, calendar bar, homecoming steps and testers' actions.</summary>
    public Vexo_MyEventsInitializer Show(Vexo_IBasicEvent rules, EventFace face)
    {
        var shown = new Vexo_MyEventsInitializer(rules, face);
        Shown = [.. Shown.Append(shown).OrderBy(one => one.Order)];
        announced.Add(rules.EventName);
        AddEvent(rules);
        return shown;
    }

    /// <summary>Adds a feature with its own rules and button to the calendar panel, and returns its timer.</summary>
    public WeekMonthlyEventTimer Announce(string eventName)
    {
        announced.Add(eventName);
        return Store.GetTimerInstance(eventName);
    }

    public T? GetEvent<T>() where T : Vexo_IBasicEvent => AllMyEventsGameObject.OfType<T>().FirstOrDefault();

    public void CheckForTodayEvents() => Check(AllMyEventsGameObject);

    public void RaiseOnGameEventTargetRaise(EventGoalTarget goal, int amount)
    {
        UpdateRunningEvents();
        CallEach(myRunningEvents, one => one.OnGameEventTarget(goal, amount));
        onGameEventTargetRaise.Raise((goal, amount));
    }

    /// <summary>The running events in which the player loses progress by leaving the level now.</summary>
    public List<EventStateData> GetEventStateDataOfRunningEvent() => [.. myRunningEvents.Select(StakeOf).OfType<EventStateData>()];

    /// <summary>Starts a new period now, whatever the calendar says. For testers, tests and scenes.</summary>
    public void BeginNow(string eventName, int days = 3)
    {
        EndNow(eventName);
        Store.GetTimerInstance(eventName).BeginTrial(days);
        Store.DeleteEventKeys(eventName, isDeleteClaimedrewards: false, hasDeleteRecord: false);
        Store.ForgetOpenOnce(eventName);
        CheckForTodayEvents();
    }

    /// <summary>Ends the current period now. For testers, tests and scenes.</summary>
    public void EndNow(string eventName)
    {
        Store.GetTimerInstance(eventName).EndPeriod();
        CheckForTodayEvents();
    }

    /// <summary>Makes every event report its status to the inbox.</summary>
    public void SetStatus() => CallEach(AllMyEventsGameObject, one => one.SetStatus());

    private EventStateData? StakeOf(Vexo_IBasicEvent rules)
    {
        if (!myRunningEvents.Contains(rules)) return null;
        var atStake = rules.AtStake;
        return atStake > 0 && rules.GetEventStateData() is { } state ? state with { addedProgress = atStake } : null;
    }

    private LossableEventData? ShownStakeOf(Vexo_IBasicEvent rules)
    {
        if (StakeOf(rules) is not { } stake) return null;
        // Events that count the same sweet share one entry. A standing such as "2/3" belongs to one event, so it gets an entry of its own.
        return rules.StandingAtStake is { } standing
            ? new(rules.thisEvent.eventIconSprite, stake.addedProgress) { Standing = standing }
            : new(stake.targetDisplayImage, stake.addedProgress, stake.dropItemType);
    }

    // The start of the game doesn't wait for a slow server, so the player may be on the home screen when the server's time arrives.
    private IEnumerable<Wait> CheckOnceTheTimeIsKnown()
    {
        yield return Wait.Until(() => Game.Calendar.IsServerTimeFatchComplete);
        CheckForTodayEvents();
    }

    // Before the server has confirmed the time, the clock may be wrong, so no period begins or ends.
    private void Check(IReadOnlyList<Vexo_IBasicEvent> events)
    {
        if (!Game.Calendar.IsServerTimeFatchComplete) return;
        // A check may add an event, which is checked at once, or ask for a check of all events, which is ignored.
        var wasChecking = isChecking;
        if (wasChecking && events == AllMyEventsGameObject) return;

        isChecking = true;
        CallEach(events, one =>
        {
            one.Check();
            one.InitializeBasicEvent();
        });
        isChecking = wasChecking;

        UpdateRunningEvents();
        Game.SPrefs.AfterWrite(() => CallEach(events, one => one.SetStatus()));
    }

    private void UpdateRunningEvents() =>
        myRunningEvents = [.. AllMyEventsGameObject.Where(one => App.Try($"The event {one.EventName}", one.IsEventRunning))];

    /// <summary>Calls each event in a write of its own, so that an event that fails doesn't affect the others.</summary>
    private void CallEach(IEnumerable<Vexo_IBasicEvent> events, Action<Vexo_IBasicEvent> call)
    {
        foreach (var one in events) App.Try($"The event {one.EventName}", () => Game.SPrefs.InOneWrite(() => call(one)));
    }

    /// <summary>Updates the running events before any of them is told that a level has started or ended.</summary>
    private sealed class RunningEventsUpdater(Vexo_EventsStarterController events) : ILevelListener
    {
        public void LevelStarted(int level) => events.CheckForTodayEvents();

        public void LevelEnded(LevelOutcome outcome)
        {
            if (outcome.IsWon) events.CheckForTodayEvents();
            else events.UpdateRunningEvents();
        }
    }
}
