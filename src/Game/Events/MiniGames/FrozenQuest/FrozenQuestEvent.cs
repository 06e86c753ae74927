using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// A player who wins a number of levels in a row within a day shares the grand prize with all others who are left. The rivals are made up.
/// The quest keeps its own times: a cycle opens, the player starts a match, the result is shown, and after a break the next cycle opens.
/// </summary>
public sealed class FrozenQuestEvent : Vexo_IBasicEvent
{
    private const int Seeds = 100_000;

    /// <summary>
    /// The key of a number: 1 plus the wins of the match, or 0 without a match. If two devices have changed the quest, a sync keeps the
    /// record with the higher number.
    /// </summary>
    private const string MatchKey = "FrozenQuestMatch";

    /// <summary>
    /// The key of the day on which the match began. With the seed, it identifies the match on all devices, so it isn't corrected when a
    /// clock is set back.
    /// </summary>
    private const string MatchDayKey = "FrozenQuestMatchDay";

    private const string RanOutKey = "FrozenQuestRanOut";

    public FrozenQuestData frozenQuestData { get; }

    public FrozenQuestEventTimeHandler frozenQuestEventTimeHandler { get; }

    public FrozenQuestPlayerPrefs? FrozenQuestPlayerPrefs { get; private set; }

    public int Streak => Math.Clamp(FrozenQuestPlayerPrefs?.currentLevelStreak ?? 0, 0, Target);

    public int Target => frozenQuestData.TotalLevelStreakToCompleteForWin;

    public FrozenQuestEventState frozenQuestEventState => FrozenQuestPlayerPrefs switch
    {
        null => FrozenQuestEventState.NONE,
        { isEventFinished: true } => FrozenQuestEventState.EVENT_FINISHED,
        { eventResultDeclareTime: not 0 } => FrozenQuestEventState.EVENT_RESULT_DECLARED,
        { frozenQuestEventMatchStartTime: not 0 } => FrozenQuestEventState.EVENT_ONGOING,
        _ => FrozenQuestEventState.READY_TO_START_EVENT,
    };

    public bool IsEventResultDeclared => FrozenQuestPlayerPrefs is { eventResultDeclareTime: not 0 };

    public bool CanCreateNewMatchmaking => frozenQuestEventState == FrozenQuestEventState.READY_TO_START_EVENT;

    /// <summary>
    /// The wins of the match that ran out of time before this cycle. Null once another match or cycle has begun, on any device.
    /// </summary>
    public int? WinsOfExpiredMatch
    {
        get
        {
            if (!CanCreateNewMatchmaking || Game.SPrefs.GetRecord<RanOut>(RanOutKey) is not { } last) return null;
            return last.Next == FrozenQuestPlayerPrefs!.frozenQuestStartTime ? last.Wins : null;
        }
    }

    public bool IsEventRuntime => Game.Calendar.Now < frozenQuestEventTimeHandler.EventMatchEndDateTime;

    public bool CanPlayEventWinAnimation => HasClaimAvailable && FrozenQuestPlayerPrefs!.eventResult;

    public bool CanPlayEventLoseAnimation => HasClaimAvailable && !FrozenQuestPlayerPrefs!.eventResult;

    public override bool IsOffered => frozenQuestEventTimeHandler.IsEventUnlockedAndActive;

    public override int WinsNeeded => frozenQuestEventState switch
    {
        FrozenQuestEventState.EVENT_RESULT_DECLARED => 0,
        FrozenQuestEventState.EVENT_ONGOING => Target - Streak,
        _ => Target,
    };

    public override bool HasClaimAvailable => frozenQuestEventState == FrozenQuestEventState.EVENT_RESULT_DECLARED;

    public override RewardList PendingRewards => CanPlayEventWinAnimation ? [GetEventReward()] : [];

    public override EndTime EndsAt => frozenQuestEventState switch
    {
        FrozenQuestEventState.READY_TO_START_EVENT => frozenQuestEventTimeHandler.GetEventEndDateTime,
        FrozenQuestEventState.EVENT_ONGOING => frozenQuestEventTimeHandler.EventMatchEndDateTime,
        _ => null,
    } ?? EndTime.NotRunning;

    public override TimeSpan? UntilNext => frozenQuestEventTimeHandler.BreakEnd - Game.Calendar.Now;

    /// <summary>The end of the current period: joining, the match, or the break.</summary>
    public EndTime NextChange => EndsAt == EndTime.NotRunning ? frozenQuestEventTimeHandler.BreakEnd ?? EndTime.NotRunning : EndsAt;

    public override int ListenerOrder => LevelListenerOrder.FrozenQuest;

    protected override EventStatus Status => frozenQuestEventState switch
    {
        FrozenQuestEventState.READY_TO_START_EVENT => IsWaitingForLevels ? EventStatus.notActive : EventStatus.available,
        FrozenQuestEventState.EVENT_ONGOING => EventStatus.active,
        _ => CanPlayEventWinAnimation ? EventStatus.canCollect : EventStatus.completedAndCollected,
    };

    /// <summary>Whether the last match ran out of time. Ask this only when the next cycle opens.</summary>
    private bool HasRunOut
    {
        get
        {
            // No cycle opens during a match, so a match that is still marked as ongoing has run out.
            if (frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING) return true;
            // A match that ended with a lost level was declared lost before its end time.
            var end = frozenQuestEventTimeHandler.EventMatchEndDateTime;
            return CanPlayEventLoseAnimation && FrozenQuestPlayerPrefs!.eventResultDeclareTime >= end?.Ticks;
        }
    }

    private long Now => Game.Calendar.Now.Ticks;

    private WonMatch Match => new(Game.SPrefs.GetInt(MatchDayKey), FrozenQuestPlayerPrefs!);

    private readonly OpenGames<WonMatch> wonMatches;
    private bool canPlayLevelProgressAnimation;
    private Life? eventRuntimeTimer;

    public FrozenQuestEvent(Vexo_EventsStarterController events, FrozenQuestData data) : base(events, EventKeys.FrozenQuest)
    {
        frozenQuestData = data;
        frozenQuestEventTimeHandler = new(this);
        thisEvent.eventCollectMessage = "FrozenQuest/Collect";
        Game.CloudSave.UserData.Follow(DBKeys.FrozenQuestEvent, numbers: [MatchKey, MatchDayKey]);
        wonMatches = new(Game, DBKeys.FrozenQuestEvent, "WonFrozenQuests", idOf: match => match.Record?.randomSeed, claimOf: DeedOf);
        // Corrects the times under these keys when a clock is set back.
        Game.Timers.Remember(DBKeys.FrozenQuestEvent, RanOutKey);
        Game.Timers.UpdateTimer.Listen(key =>
        {
            if (key == DBKeys.FrozenQuestEvent) InitializeBasicEvent();
        }, events.App.Life);
    }

    public override EventsNames? GetMyName() => EventsNames.FrozenQuestEvent;

    public override void InitializeBasicEvent()
    {
        FrozenQuestPlayerPrefs = Store.Read<FrozenQuestPlayerPrefs>(DBKeys.FrozenQuestEvent);
        wonMatches.CatchUp();
        // A sync may bring back a match that is already paid.
        if (CanPlayEventWinAnimation && Game.PaidDeeds.IsDone(DeedOf(Match))) OnEventFinished();
        // Without an open match, the player can claim one that another device has won.
        if (!HasClaimAvailable && frozenQuestEventState != FrozenQuestEventState.EVENT_ONGOING && wonMatches.All is [var won, ..])
            SaveData(won.Record, won.Day);
        frozenQuestEventTimeHandler.OnCheckForFrozenQuestEventInitialize();
        UpdateEventState();
    }

    public override void OnLevelWin(LevelOutcome outcome) => AddWins(1);

    public override void OnLevelLose(LevelOutcome outcome) => Lose();

    public void Lose()
    {
        if (frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING) OnDeclareLose();
        UpdateEventState();
    }

    public override void CallOff()
    {
        if (frozenQuestEventState != FrozenQuestEventState.EVENT_ONGOING) return;
        OnEventFinished();
        UpdateEventState();
    }

    /// <summary>Opens the next cycle.</summary>
    public void OnFirstInitialize()
    {
        canPlayLevelProgressAnimation = false;
        var next = new FrozenQuestPlayerPrefs { frozenQuestStartTime = Now };
        if (HasRunOut) Game.SPrefs.SetRecord(RanOutKey, new RanOut(next.frozenQuestStartTime, Streak));
        SaveData(next);
    }

    /// <summary>Starts the match. Returns false if there is none to start.</summary>
    public bool OnCheckForNewMatchMakingData()
    {
        if (!CanCreateNewMatchmaking || !IsOffered || IsWaitingForLevels) return false;
        var today = Game.Days.Today.DayNumber;
        var match = FrozenQuestPlayerPrefs! with { frozenQuestEventMatchStartTime = Now };
        // A match with the day and the seed of one that is paid would count as paid.
        do
        {
            match = match with { randomSeed = Game.DiceFor("frozen quest").Next(Seeds) };
        }
        while (Game.PaidDeeds.IsDone(DeedOf(new(today, match))));

        SaveData(match, today);
        UpdateEventState();
        return true;
    }

    /// <summary>
    /// Called when the player has seen the lake. That ends a lost match; a won match ends only in the write that pays it.
    /// </summary>
    public void OnCheckForEventFinished()
    {
        if (CanPlayEventLoseAnimation) OnEventFinished();
        InitializeBasicEvent();
    }

    public int GetTotalPlayersLeft(int streak) => frozenQuestData.GetTotalPlayersLeft(FrozenQuestPlayerPrefs?.randomSeed ?? 0, streak);

    public RewardDataType GetEventReward() =>
        frozenQuestData.GetReward() with { Amount = frozenQuestData.TotalRewardCoins / GetTotalPlayersLeft(Target) };

    /// <summary>Whether a win has yet to be shown on the lake.</summary>
    /// <param name="canResetValue">Whether the win counts as shown from now on.</param>
    public bool CanPlayLevelProgressAnimation(bool canResetValue)
    {
        var can = canPlayLevelProgressAnimation && Streak > 0 && frozenQuestEventState != FrozenQuestEventState.EVENT_FINISHED;
        if (canResetValue) canPlayLevelProgressAnimation = false;
        return can;
    }

    public void AddWins(int levels)
    {
        UpdateEventState();
        if (frozenQuestEventState != FrozenQuestEventState.EVENT_ONGOING) return;

        var record = FrozenQuestPlayerPrefs! with { currentLevelStreak = Math.Clamp(Streak + levels, 0, Target) };
        if (record.currentLevelStreak >= Target) record = record with { eventResultDeclareTime = Now, eventResult = true };
        SaveData(record);
        canPlayLevelProgressAnimation = true;
        UpdateEventState();
    }

    /// <summary>For testers: moves all times in the record. A negative number brings the ends nearer.</summary>
    public void AddEventMinutes(int minutes)
    {
        if (FrozenQuestPlayerPrefs is not { } old) return;
        SaveData(old with
        {
            frozenQuestStartTime = Moved(old.frozenQuestStartTime),
            frozenQuestEventMatchStartTime = Moved(old.frozenQuestEventMatchStartTime),
            eventResultDeclareTime = Moved(old.eventResultDeclareTime),
            eventFinishTime = Moved(old.eventFinishTime),
        });
        UpdateEventState();

        long Moved(long ticks) => ticks == 0 ? 0 : ticks + minutes * TimeSpan.TicksPerMinute;
    }

    public void ClearData()
    {
        wonMatches.Remove(FrozenQuestPlayerPrefs?.randomSeed ?? 0);
        Game.SPrefs.SetString(DBKeys.FrozenQuestEvent, "");
        InitializeBasicEvent();
    }

    protected override void MarkCollected()
    {
        Game.PaidDeeds.SetDeed(DeedOf(Match));
        wonMatches.Remove(FrozenQuestPlayerPrefs!.randomSeed);
        OnEventFinished();
        UpdateEventState();
    }

    /// <summary>Declares a match lost when its time is over, and finishes a cycle in which no match was started.</summary>
    private void UpdateEventState()
    {
        if (!IsOffered && frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING) OnDeclareLose();
        else if (!IsOffered && CanCreateNewMatchmaking) OnEventFinished();
        thisEvent.eventInviteMessage = CanCreateNewMatchmaking ? "FrozenQuest/Available" : "FrozenQuest/Hurry";
        Game.SPrefs.AfterWrite(SetStatus);
        UpdateTimers();
    }

    private void UpdateTimers()
    {
        eventRuntimeTimer?.Dispose();
        var left = NextChange.LeftAt(Game.Calendar.Now);
        // Even after a break of zero minutes, a countdown opens the next cycle. It takes a second, so the last result can still be shown.
        var hasNextCycle = frozenQuestEventState == FrozenQuestEventState.EVENT_FINISHED && frozenQuestEventTimeHandler.IsEventUnlocked;
        if (left == TimeSpan.Zero && !hasNextCycle) return;

        eventRuntimeTimer = new(Events.App.Life);
        Game.Timers.CountDown(left, eventRuntimeTimer, EndsAt == EndTime.NotRunning ? InitializeBasicEvent : UpdateEventState);
    }

    private void OnDeclareLose() => SaveData(FrozenQuestPlayerPrefs! with { eventResultDeclareTime = Now, eventResult = false });

    private void OnEventFinished() => SaveData(FrozenQuestPlayerPrefs! with { isEventFinished = true, eventFinishTime = Now });

    private void SaveData(FrozenQuestPlayerPrefs record, int? matchDay = null) => Game.SPrefs.InOneWrite(() =>
    {
        if (matchDay is { } day) Game.SPrefs.SetInt(MatchDayKey, day);
        FrozenQuestPlayerPrefs = record;
        Store.Write(DBKeys.FrozenQuestEvent, record);
        var isOn = CanPlayEventWinAnimation || frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING;
        Game.SPrefs.SetInt(MatchKey, isOn ? 1 + Streak : 0);
        if (CanPlayEventWinAnimation) wonMatches.Put(Match);
    });

    private string DeedOf(WonMatch match) => PaidDeeds.Of(PaidDeeds.Of(EventName, $"{match.Day}"), $"{match.Record.randomSeed}");

    private sealed record WonMatch(int Day, FrozenQuestPlayerPrefs Record);

    /// <param name="Next">The start of the next cycle, in ticks.</param>
    private sealed record RanOut(long Next, int Wins);
}
