using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// A limited time in which green sweets fill one chest after the other. A rush begins when the player comes home on one of the event's
/// days. After a break, the next one can begin.
/// </summary>
public sealed class Vexo_CookRushEvent : LadderEvent
{
    public override int CurrentCompletedSteps
    {
        get
        {
            var claimedKeys = santasFortuneEventPlayerData.eventRewardCollectionKeys;
            return Enumerable.Range(0, Steps.Count)
                .TakeWhile(stage => claimedKeys.Contains(Vexo_CookRushData.GetSantaFortuneRewardKeyFor(stage))).Count();
        }
    }

    public override int CurrentCollectedAmount =>
        santasFortuneEventPlayerData.currentEventProgress - Steps.Take(CurrentCompletedSteps).Sum(step => step.Goal);

    /// <summary>A copy of the stored record. Changes to it are not stored.</summary>
    public Vexo_CookRushEventPlayerData santasFortuneEventPlayerData =>
        Store.Read<Vexo_CookRushEventPlayerData>(Vexo_CookRushData.Prefs_Key) ?? new();

    public SantaFortuneEventState santaFortuneEventState =>
        IsEventAlreadyEnded || Timer.GetTimeNow > GetEventEndDateTime() ? SantaFortuneEventState.NOT_ACTIVE
        : Timer.GetTimeNow <= ProgressEnd ? SantaFortuneEventState.ACTIVE_PROGRESS_COLLECTION_PERIOD
        : SantaFortuneEventState.ACTIVE_REWARD_COLLECTION_PERIOD;

    public bool AreRewardsClaimed => Current is null;

    /// <summary>The key of the text that says why sweets no longer count.</summary>
    public string OverText => AreRewardsClaimed ? "CookRush/AllOpened" : "CookRush/Over";

    public bool IsEventParticipationPopUpShowed => !santasFortuneEventPlayerData.isEventNewParticipated;
    public bool IsGreetingDue => !IsEventParticipationPopUpShowed && CanCollectProgress();

    /// <summary>The time at which sweets stop counting, if they count now.</summary>
    public override EndTime EndsAt => CanCollectProgress() ? EndTime.Sooner(Timer.EndsAt, ProgressEnd) : EndTime.NotRunning;

    /// <summary>The time at which the next rush can begin, or null if the event's days are over by then.</summary>
    public DateTime? NextRush => Timer.Period?.End > GetEventEndDateTime() ? GetEventEndDateTime() : null;

    public override EventGoalTarget? CountedGoal =>
        CanCollectProgress() ? santaFortuneData.santaFortuneTargetDatas[CurrentCompletedSteps].eventGoalTarget : null;

    /// <summary>Whether the inbox invites the player. During the break after a rush, it doesn't.</summary>
    protected override bool IsInviting => base.IsInviting && (IsCounting || IsRunOver);

    protected override DropItemType currentDropType => DropItemType.GreenColor;

    protected override bool IsRunOver => IsEventAlreadyEnded || Timer.GetTimeNow >= GetEventEndDateTime();

    /// <summary>The key of the time at which the rush's period ends.</summary>
    protected override string RunKey => DBKeys.MusicBallRush;

    protected override (string[] Numbers, string? Text) ProgressKeys =>
        ([DBKeys.HenryFortuneCurrentLevelProgress], Vexo_CookRushData.Prefs_Key);

    private bool IsCounting => santaFortuneEventState == SantaFortuneEventState.ACTIVE_PROGRESS_COLLECTION_PERIOD;

    /// <summary>Whether the period in which the stored rush began is over. Also true if no rush is stored.</summary>
    private bool IsEventAlreadyEnded => !long.TryParse(Prefs.GetString(DBKeys.MusicBallRush), out var end) || end <= Timer.GetTimeNow.Ticks;

    /// <summary>The length of a rush together with the break after it.</summary>
    private TimeSpan LengthWithBreak =>
        TimeSpan.FromMinutes(santaFortuneData.eventDurationInMinutes + santaFortuneData.eventRewardCollectionDurationInMinutes);

    private DateTime ProgressEnd => GetEventStartDateTime().AddMinutes(santaFortuneData.eventDurationInMinutes);

    private readonly Vexo_CookRushData santaFortuneData;

    public Vexo_CookRushEvent(Vexo_EventsStarterController events, Vexo_CookRushData santaFortuneData) : base(events, EventKeys.CookRush,
    [
        .. santaFortuneData.santaFortuneTargetDatas.Select(stage => new LadderStep(
            SpriteCollection.PictureOf(stage.eventGoalTarget), stage.targetCount, stage.eventReward, stage.santasFortuneEventChestType)),
    ])
    {
        this.santaFortuneData = santaFortuneData;
        Game.CloudSave.UserData.Follow(EventName, texts: [Vexo_CookRushData.Prefs_Key, DBKeys.MusicBallRush]);
    }

    public override EventsNames? GetMyName() => EventsNames.santaFortune;

    public override bool CanCollectProgress() => base.CanCollectProgress() && IsCounting;

    public override EventStateData? GetEventStateData() => IsCounting && base.GetEventStateData() is { } state
        ? state with { eventRewardDisplayName = $"{santaFortuneData.santaFortuneTargetDatas[CurrentCompletedSteps].eventGoalTarget}" }
        : null;

    /// <summary>
    /// The start of the stored rush. Returns the earliest possible date if none is stored, or if a wrong clock has put the start far ahead.
    /// </summary>
    public DateTime GetEventStartDateTime() => BeginningOf(santasFortuneEventPlayerData);

    public DateTime GetEventEndDateTime() => GetEventStartDateTime() + LengthWithBreak;

    /// <summary>Whether the time has run out with chests left to fill, and the player has not seen the result.</summary>
    public bool CanShowSantasFortuneEventEndPopup() =>
        Timer.IsEventIsUnlocked && santasFortuneEventPlayerData is { participationCount: > 0, isEventEndInitialized: false }
        && !IsCounting && !AreRewardsClaimed;

    public void OnParticipationPopUpShowed() => StoreShown(record => record.isEventNewParticipated = false);

    public void OnEventEndInitialized() => StoreShown(record => record.isEventEndInitialized = true);

    /// <summary>Begins a rush.</summary>
    protected override void OnTakeParticipation()
    {
        Store.Write(Vexo_CookRushData.Prefs_Key, new Vexo_CookRushEventPlayerData
        {
            participationCount = IsEventAlreadyEnded ? 1 : santasFortuneEventPlayerData.participationCount + 1,
            lastEventParticipatedDay = Timers.Text(Timer.GetTimeNow),
            isEventNewParticipated = true,
            // Players who had no level to win are not shown a result.
            isEventEndInitialized = !Events.App.Levels.IsAnyLeft,
        });
        SetMusicBallRushEndDate();
        LastAddedProgress = 0;
        Prefs.SetInt(DBKeys.HenryFortuneCurrentLevelProgress, 0);
    }

    protected override void StorePoints(int points) =>
        SavePrefs(record => record.currentEventProgress = Sum(record.currentEventProgress, points));

    protected override void Fill(int step) => SavePrefs(record =>
    {
        record.currentEventProgress = Steps.Take(step + 1).Sum(one => one.Goal);
        record.eventRewardCollectionKeys = [.. Enumerable.Range(0, step).Select(Vexo_CookRushData.GetSantaFortuneRewardKeyFor)];
        // If this device doesn't know when the rush began, the earliest possible start is used.
        if (record.lastEventParticipatedDay == "") record.lastEventParticipatedDay = Timers.Text(RunStart ?? Timer.GetTimeNow);
    });

    protected override bool KeepsSurplus(int step) => step + 1 < Steps.Count;

    /// <summary>
    /// Divides the period into slots as long as a rush with its break, and returns the slot in which the stored rush began.
    /// </summary>
    protected override (DateTime Start, int Number) LocateRun(EventPeriod period)
    {
        var begun = Timers.Parse(santasFortuneEventPlayerData.lastEventParticipatedDay) ?? Timer.GetTimeNow;
        var number = Math.Max(0, (int)((begun - period.Start) / LengthWithBreak));
        return (period.Start + number * LengthWithBreak, number);
    }

    protected override bool CanContinue(string run, string text) =>
        JsonForms.Stored.Read<Vexo_CookRushEventPlayerData>(text) is { } rush && Timer.GetTimeNow < BeginningOf(rush) + LengthWithBreak;

    protected override void GotoNextStep()
    {
        var stage = CurrentCompletedSteps;
        Prefs.SetInt(DBKeys.HenryFortuneCurrentLevelProgress, Math.Min(stage + 1, Steps.Count - 1));
        SavePrefs(record =>
        {
            record.eventRewardCollectionKeys.Add(Vexo_CookRushData.GetSantaFortuneRewardKeyFor(stage));
            var isLastStep = stage == Steps.Count - 1;
            if (isLastStep)
            {
                record.lastEventCompletedDay = Timers.Text(Timer.GetTimeNow);
                record.isEventEndInitialized = true;
            }
        });
    }

    protected override void ClearData() => Prefs.SetString(Vexo_CookRushData.Prefs_Key, "");

    private DateTime BeginningOf(Vexo_CookRushEventPlayerData rush) =>
        Timers.Parse(rush.lastEventParticipatedDay) is { } start && start < Timer.GetTimeNow.AddDays(1) ? start : default;

    /// <summary>Stores what the player has been shown.</summary>
    private void StoreShown(Action<Vexo_CookRushEventPlayerData> change) => Prefs.InOneWrite(() =>
    {
        SavePrefs(change);
        NoteProgress();
    });

    private void SavePrefs(Action<Vexo_CookRushEventPlayerData> change)
    {
        var record = santasFortuneEventPlayerData;
        change(record);
        Store.Write(Vexo_CookRushData.Prefs_Key, record);
    }

    private void SetMusicBallRushEndDate() => Prefs.SetString(DBKeys.MusicBallRush, $"{Timer.Period?.End.Ticks}");
}
