using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The weekly menu: a single event of the calendar, with a different challenge on each day of the week.</summary>
public sealed partial class Vexo_WeeklyMenuManager : Vexo_IBasicEvent, ILevelListener
{
    public IReadOnlyList<Vexo_BaseWeeklyMenu> weeklyEvents { get; }

    /// <summary>Raised when a challenge has begun or ended, when its progress has changed, and when its reward was claimed.</summary>
    public Signal onWeeklyEventStateChanged { get; }

    public override bool IsOffered => Today is not null;

    public override EndTime EndsAt => Today?.ProgressEnd ?? EndTime.NotRunning;

    public override EventGoalTarget? CountedGoal => Today is { IsCounting: true } today ? today.weeklyEventData.TargetType : null;

    public override RewardList PendingRewards => Today is { CanCollectRewards: true } today ? today.Week.Rewards : [];

    public override int WinsNeeded => Today is { AreRewardsClaimed: false, CanCollectRewards: false } today ? today.WinsNeeded : 0;

    // Of these statuses, the inbox shows only canCollect and active.
    protected override EventStatus Status => Today switch
    {
        { CanCollectRewards: true } => EventStatus.canCollect,
        { AreRewardsClaimed: true } => EventStatus.completedAndCollected,
        { IsCounting: true } when !IsWaitingForLevels => EventStatus.active,
        _ => EventStatus.notRunning,
    };

    private Vexo_BaseWeeklyMenu? Today => GetCurrentActiveEvent();

    private Vexo_BaseTimer? eventTimer;

    public Vexo_WeeklyMenuManager(Vexo_EventsStarterController events, WeeklyMenuFigures figures) : base(events, EventKeys.WeeklyMenu)
    {
        onWeeklyEventStateChanged = new(Game.Log, nameof(onWeeklyEventStateChanged));
        weeklyEvents = [.. figures.WeeklyEvents.Select(data => new Vexo_BaseWeeklyMenu(this, data))];
        thisEvent.eventInviteMessage = "WeeklyMenu/Invite";
        thisEvent.eventCollectMessage = "WeeklyMenu/Collect";
        onWeeklyEventStateChanged.Listen(FollowToday, events.App.Life);
    }

    public Vexo_BaseWeeklyMenu? GetCurrentActiveEvent() => weeklyEvents.FirstOrDefault(challenge => challenge.IsEventRunning());

    public Vexo_WeeklyMenuUISetData? GetCurrentActiveEventUISetData() => Today?.UISetData;

    /// <summary>Changes or resets today's progress for testers.</summary>
    public Vexo_WeeklyMenuUISetData? CheatSetBaseWeeklyData(int cheatScore, bool isReset = false)
    {
        if (isReset) Today?.ResetEvent();
        else Today?.AddCheatProgress(cheatScore);
        return GetCurrentActiveEventUISetData();
    }

    public override EventsNames? GetMyName() => Today?.GetMyName();

    public override void InitializeBasicEvent()
    {
        foreach (var challenge in weeklyEvents) challenge.OnInitializeWeeklyEvent();
        Game.SPrefs.AfterWrite(onWeeklyEventStateChanged.Raise);
    }

    public override bool CanCollectProgress() => Today?.CanCollectProgress() == true;

    // Losing a level costs Tuesday's whole streak, and on other days what was collected in the level. Saturday only counts wins.
    public override int AtStake => Today?.GetMyName() switch
    {
        EventsNames.Vexo_StreakTuesday => Today.UISetData.progress,
        EventsNames.Vexo_SuperStarSaturday => 0,
        _ => FetchEventProgress(),
    };

    public override string? StandingAtStake =>
        Today?.UISetData is { weeklyEventType: EventsNames.Vexo_StreakTuesday } streak ? $"{streak.progress}/{streak.target}" : null;

    public override int FetchEventProgress() => Today?.FetchEventProgress() ?? 0;

    public override EventStateData? GetEventStateData()
    {
        if (Today is not { IsCounting: true } today) return null;
        var data = today.weeklyEventData;
        return new(data.TargetDisplayImage, today.UISetData.progress, today.Week.TargetCount)
        {
            eventRewardDisplayName = data.TargetDisplayName,
        };
    }

    public override void OnLevelWin(LevelOutcome outcome) => Today?.OnLevelWin();

    public override void OnLevelLose(LevelOutcome outcome) => Today?.OnLevelLose();

    protected override void MarkCollected() => Today?.ClaimRewards();

    void ILevelListener.FireworksEnded()
    {
        foreach (var challenge in weeklyEvents) challenge.OnFireworksEnded();
    }

    private void FollowToday()
    {
        thisEvent.eventIconSprite = Today?.weeklyEventData.Dish ?? Timer.Schedule.Picture;
        SetStatus();

        // This timer ends the time in which levels count. Midnight is handled by the calendar.
        eventTimer?.Dispose();
        if (CanCollectProgress())
            eventTimer = Game.Timers.CountDown(EndsAt.LeftAt(Game.Calendar.Now), Events.App.Life, onWeeklyEventStateChanged.Raise);
    }
}
