using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>A week in which blue sweets fill one step after the other, up to a grand prize.</summary>
/// <param name="data">The steps, and the grand prize as the last entry.</param>
public sealed class Vexo_BoosterFeastEvent(Vexo_EventsStarterController events, Vexo_CollectionEventScriptable data)
    : LadderEvent(events, EventKeys.BoosterFeast, [.. data.CollectionStep.SkipLast(1).Select(step => step.ToStep())])
{
    /// <summary>A week's end that is further ahead was stored under a wrong clock.</summary>
    private static readonly TimeSpan MaxTimeToWeekEnd = TimeSpan.FromDays(10);

    public Vexo_CollectionEventScriptable BoosterHarvestData => data;

    /// <summary>Whether a week has begun since the player was last home.</summary>
    public bool isStartedNewSession { get; set; }

    public BoosterHarvestEventState myState =>
        !IsOffered || IsRunOver ? BoosterHarvestEventState.NOT_ACTIVE
        : Current is null ? BoosterHarvestEventState.COMPLETED
        : BoosterHarvestEventState.ACTIVE;

    public CollectionStepInfo currentCollectionStep => data.CollectionStep[CurrentCompletedSteps];

    /// <summary>
    /// The step that the bar shows: the current one, or the grand prize once all steps are claimed. Its goal of 0 tells the bar that the
    /// feast is complete.
    /// </summary>
    public LadderStep ShownStep => Current ?? currentCollectionStep.ToStep() with { Goal = 0, Chest = currentCollectionStep.chestType };

    public override int CurrentCompletedSteps => Math.Clamp(Prefs.GetInt(DBKeys.BoosterHarvestCompletedCount), 0, Steps.Count);

    public override int CurrentCollectedAmount => Sum(Prefs.GetInt(DBKeys.BoosterHarvestCurrnetCollected), amountToAdd);

    public override RewardList JackpotReward => data.CollectionStep[^1].reward;

    public override EndTime EndsAt => EndTime.Sooner(Timer.EndsAt, WeekEnd ?? EndTime.Never);

    protected override DropItemType currentDropType => DropItemType.BlueColor;

    protected override bool IsRunOver => !IsDataFromCurrentWeek(WeekEnd);

    protected override string RunKey => DBKeys.BoosterHarvestLastDate;

    protected override (string[] Numbers, string? Text) ProgressKeys =>
        ([DBKeys.BoosterHarvestCompletedCount, DBKeys.BoosterHarvestCurrnetCollected], null);

    protected override int InFlight => amountToAdd;

    /// <summary>The points that are won but have not flown into the bar yet.</summary>
    private int amountToAdd => Math.Max(0, Prefs.GetInt(DBKeys.BoosterHarvestNeedToAdd));

    private DateTime? WeekEnd => Timers.Parse(Prefs.GetString(DBKeys.BoosterHarvestLastDate));

    private GlobalAnalyticsDataSetter Usage => Events.App.Analytics.Usage;

    public override EventsNames? GetMyName() => EventsNames.boosterHarvest;

    public override bool IsEventRunning() => myState == BoosterHarvestEventState.ACTIVE;

    /// <summary>The win that unlocks the feast earns no points.</summary>
    public override bool CanCollectProgress() => base.CanCollectProgress() && Game.MyDB.CurrentLevel > Timer.UnlockedAt;

    public override int FetchEventProgress() => IsEventRunning() ? Tally.ScoreAmount : 0;

    public override EventStateData? GetEventStateData() =>
        base.GetEventStateData() is { } state ? state with { eventRewardDisplayName = $"{currentCollectionStep.targetType}" } : null;

    public override void InitializeBasicEvent()
    {
        base.InitializeBasicEvent();
        LastAddedProgress = IsOffered && Current is not null ? amountToAdd : 0;
    }

    /// <summary>The progress in the bar, and the points that still fly to it.</summary>
    public CollectionEventData<Vexo_CollectionEventScriptable> GetCollectionInfo() =>
        new(CurrentCollectedAmount - amountToAdd, amountToAdd, CurrentCompletedSteps, data);

    /// <summary>Adds the points that have landed in the bar to the progress.</summary>
    public void OnCollectionFinish() => Prefs.InOneWrite(() => SetCollectAmount(CurrentCompletedSteps, CurrentCollectedAmount));

    /// <summary>For testers: restarts a step, with all earlier ones claimed. Returns false if there is no such step now.</summary>
    public bool CheatAddIntoHarvest(int step)
    {
        if (myState == BoosterHarvestEventState.NOT_ACTIVE || step < 0 || step >= Steps.Count) return false;
        Skip(() => SetCollectAmount(step, 0));
        return true;
    }

    /// <summary>Begins the week's run. It keeps the points that have not flown into the bar yet.</summary>
    protected override void OnTakeParticipation()
    {
        Prefs.SetInt(DBKeys.BoosterHarvestCompletedCount, 0);
        Prefs.SetInt(DBKeys.BoosterHarvestCurrnetCollected, 0);
        Prefs.SetString(DBKeys.BoosterHarvestLastDate, Timers.Text(EventPeriod.WeekOf(Timer.GetTimeNow).End));
        isStartedNewSession = true;
        Usage.CE_Start(AllEvent.BoosterHarvest);
        Usage.CE_TaskStarted(AllEvent.BoosterHarvest);
    }

    protected override void StorePoints(int points) => Add(DBKeys.BoosterHarvestNeedToAdd, points);

    protected override void Fill(int step) => SetCollectAmount(step, Steps[step].Goal);

    protected override bool KeepsSurplus(int step) =>
        step + 1 < Steps.Count && data.CollectionStep[step + 1].targetType == data.CollectionStep[step].targetType;

    protected override void GotoNextStep()
    {
        var claimed = currentCollectionStep;
        var step = CurrentCompletedSteps;
        var next = step + 1;
        SetCollectAmount(next, KeepsSurplus(step) ? CurrentCollectedAmount - claimed.targetCount : 0);
        Usage.CE_TaskCompleted(AllEvent.BoosterHarvest, claimed.reward);
        if (next < Steps.Count) Usage.CE_TaskStarted(AllEvent.BoosterHarvest);
        else Usage.CE_Complete(AllEvent.BoosterHarvest);
    }

    /// <summary>A run is a week. The first run is the week in which the period begins.</summary>
    protected override (DateTime Start, int Number) LocateRun(EventPeriod period)
    {
        var firstWeek = EventPeriod.WeekOf(period.Start);
        var end = WeekEnd ?? EventPeriod.WeekOf(Timer.GetTimeNow).End;
        var number = Math.Max(0, (end - firstWeek.End).Days / 7);
        return (firstWeek.Start.AddDays(7 * number), number);
    }

    protected override void ClearData()
    {
        SetCollectAmount(0, 0);
        Prefs.SetString(DBKeys.BoosterHarvestLastDate, "");
    }

    private void SetCollectAmount(int completed, int collected)
    {
        Prefs.SetInt(DBKeys.BoosterHarvestCompletedCount, completed);
        Prefs.SetInt(DBKeys.BoosterHarvestCurrnetCollected, collected);
        SetAddAmount(0);
    }

    private bool IsDataFromCurrentWeek(DateTime? end)
    {
        var timeLeft = end - Timer.GetTimeNow;
        return timeLeft > TimeSpan.Zero && timeLeft < MaxTimeToWeekEnd;
    }

    private void SetAddAmount(int amount)
    {
        LastAddedProgress = amount;
        Prefs.SetInt(DBKeys.BoosterHarvestNeedToAdd, amount);
    }
}
