using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// An event in which one kind of sweet, collected in won levels, fills one step after the other. A run begins at the first step, and a
/// period can have several runs. A filled step waits until the player claims it, and the next run begins only then.
/// </summary>
public abstract class LadderEvent : Vexo_IBasicEvent
{
    /// <summary>Separates the two parts of a run's name: its start and its number. The first run of a period has no number.</summary>
    internal const char RunNumberSeparator = '.';

    private const int MaxRememberedRuns = 12;

    public IReadOnlyList<LadderStep> Steps { get; }

    /// <summary>The number of claimed steps.</summary>
    public abstract int CurrentCompletedSteps { get; }

    /// <summary>The progress towards the current step, which can be more than its goal.</summary>
    public abstract int CurrentCollectedAmount { get; }

    /// <summary>The step that the player is filling. Null when all steps are claimed.</summary>
    public LadderStep? Current => Steps.ElementAtOrDefault(CurrentCompletedSteps);

    public bool IsClaimReady => Timer.IsEventIsUnlocked && Current is { } step && CurrentCollectedAmount >= step.Goal;

    /// <summary>The grand prize, which is paid with the last step.</summary>
    public virtual RewardList JackpotReward => [];

    public override RewardList PendingRewards => IsClaimReady ? [.. Current!.Reward, .. GrandPrizeIfLastStep] : [];

    /// <summary>Whether the current step is the last.</summary>
    public bool IsJackpotClaimReady => CurrentCompletedSteps == Steps.Count - 1;

    public override int WinsNeeded => Current is null ? 0 : 1;

    protected override bool IsInviting => base.IsInviting && Current is not null;

    protected SPrefs Prefs => Game.SPrefs;

    protected abstract DropItemType currentDropType { get; }

    /// <summary>Whether the stored run is over, or no run is stored.</summary>
    protected abstract bool IsRunOver { get; }

    /// <summary>The key of a text that is stored from the start of a run until the end of its period.</summary>
    protected abstract string RunKey { get; }

    /// <summary>The keys of the numbers, and of the text if there is one, that hold the progress of a run.</summary>
    protected abstract (string[] Numbers, string? Text) ProgressKeys { get; }

    /// <summary>Whether nothing more counts until the current step is claimed.</summary>
    private bool IsFull => IsClaimReady && !KeepsSurplus(CurrentCompletedSteps);

    private RewardList GrandPrizeIfLastStep => IsJackpotClaimReady ? JackpotReward : [];

    /// <summary>The key that holds the stored run's name once the run's period has ended.</summary>
    private string EndedRunKey => $"{EventName}_EndedPeriod";

    /// <summary>
    /// The key of the latest runs and their progress, joined from all devices. A run continues from there after a wrong clock has ended it,
    /// or after a filled step of an earlier run has interrupted it.
    /// </summary>
    private string LatestRunsKey => $"{EventName}_Runs";

    private OrderedDictionary<string, string> LatestRuns => Store.Read<OrderedDictionary<string, string>>(LatestRunsKey) ?? [];

    /// <summary>The earliest moment at which the stored run can have begun.</summary>
    protected DateTime? RunStart => StartOf(RunName);

    /// <summary>The points that are won but not yet added to the progress. If the run ends first, they count for the next one.</summary>
    protected virtual int InFlight => 0;

    /// <summary>The name of the stored run. It is the same on all devices, even if they began the run at different times.</summary>
    private string RunName => Prefs.GetString(EndedRunKey) is { Length: > 0 } ended ? ended
        : Timer.Period is { } period ? NameIn(period) : "";

    private readonly FilledSteps filled;

    protected LadderEvent(Vexo_EventsStarterController events, string eventName, IReadOnlyList<LadderStep> steps) : base(events, eventName)
    {
        Steps = steps;
        filled = new(Game, EventName);
        Game.CloudSave.UserData.Follow(EventName, texts: [EndedRunKey]);
        Game.CloudSave.UserData.Follow(EventName, texts: [LatestRunsKey], way: JoinWay.Grows);
    }

    /// <summary>Begins a new run if the stored one is over, unless a filled step delays it.</summary>
    public override void InitializeBasicEvent()
    {
        if (!Timer.IsEventIsUnlocked) return;
        var isDelayed = ReturnToFilledStep();
        if (isDelayed || !Timer.IsEventIsActive || !IsRunOver) return;
        NoteRun(inFlight: 0);

        // A run that has ended with its period doesn't count as finished. If a wrong clock has ended the period, the run continues.
        var hasPeriodEnded = Prefs.GetString(EndedRunKey) != "";
        var finishedRun = hasPeriodEnded ? "" : RunName;
        Prefs.SetString(EndedRunKey, "");
        OnTakeParticipation();
        if (FindEarlier(except: finishedRun) is { } earlier) Restore(earlier);
        NoteProgress();
    }

    public sealed override void OnPeriodEnded(EventPeriod period)
    {
        if (Prefs.GetString(RunKey) == "") return;
        Prefs.SetString(EndedRunKey, NameIn(period));
        Prefs.SetString(RunKey, "");
        CatchUp();
        NoteProgress();
    }

    public override bool CanCollectProgress() => IsEventRunning() && !IsRunOver && Current is not null;

    public override int FetchEventProgress() => CanCollectProgress() ? Tally.ScoreAmount : 0;

    public override int AtStake => IsFull ? 0 : base.AtStake;

    public override EventStateData? GetEventStateData() =>
        Current is { } step ? new(step.Picture, CurrentCollectedAmount, step.Goal) { dropItemType = currentDropType } : null;

    public override void DropDestroyed(DropItemType drop)
    {
        if (drop == currentDropType) Tally.IncreaseScore();
    }

    public sealed override void OnPointsWon(int points)
    {
        // Points for a full step don't fly to the button, except those from the fireworks of the win that has filled it.
        if (!IsFull || LastAddedProgress > 0) LastAddedProgress += points;
        StorePoints(points);
        NoteProgress();
    }

    /// <summary>Pays the current step and moves on to the next, in one write. Returns null while the step is not filled.</summary>
    public LadderClaim? ClaimRewards()
    {
        LadderClaim? claim = null;
        Prefs.InOneWrite(() =>
        {
            var grandPrize = GrandPrizeIfLastStep;
            if (Game.Rewards.Claim(Current?.Reward ?? [], () => IsClaimReady, MarkCollected) is not { } reward) return;
            claim = new(reward, grandPrize.Count > 0 ? Game.Rewards.Grant(grandPrize) : null);
            Prefs.AfterWrite(SetStatus);
        });
        return claim;
    }

    /// <summary>For testers, tests and scenes: adds points as a won level does.</summary>
    public void AddIntoCollection(int points) => Prefs.InOneWrite(() =>
    {
        if (IsOffered && Current is not null) OnPointsWon(points);
    });

    /// <summary>For testers, tests and scenes: empties the ladder.</summary>
    public void ClearProgress() => Prefs.InOneWrite(() =>
    {
        LastAddedProgress = 0;
        Skip(ClearData);
        InitializeBasicEvent();
    });

    /// <summary>For testers who go to another step: forgets the filled steps and the progress of this run.</summary>
    protected void Skip(Action goToStep) => Prefs.InOneWrite(() =>
    {
        filled.Forget(RunName);
        var runs = LatestRuns;
        if (runs.Remove(RunName)) Store.Write(LatestRunsKey, runs);
        goToStep();
        NoteProgress();
    });

    /// <summary>Stores the beginning of a run, without progress.</summary>
    protected abstract void OnTakeParticipation();

    /// <summary>Adds the points of a won level to the stored ones.</summary>
    protected abstract void StorePoints(int points);

    /// <summary>Stores this step as filled, and all steps before it as claimed.</summary>
    protected abstract void Fill(int step);

    /// <summary>Whether points beyond this step's goal count for the next step.</summary>
    protected abstract bool KeepsSurplus(int step);

    /// <summary>Stores the current step as claimed.</summary>
    protected abstract void GotoNextStep();

    /// <summary>
    /// Returns the number of the stored run in its period, from 0, and the earliest moment at which it can have begun. A ladder with
    /// several runs in a period overrides this. Two devices that began the run at different hours must get the same result.
    /// </summary>
    protected virtual (DateTime Start, int Number) LocateRun(EventPeriod period) => (period.Start, 0);

    /// <summary>
    /// Whether an earlier run of this period can continue in place of the new one. By default, it must have the same name.
    /// </summary>
    /// <param name="text">The run's stored text, if <see cref="ProgressKeys"/> names one.</param>
    protected virtual bool CanContinue(string run, string text) => run == RunName;

    /// <summary>Clears the stored run and its progress.</summary>
    protected abstract void ClearData();

    protected sealed override void MarkCollected()
    {
        var deed = filled.DeedOf(RunName);
        // The grand prize is a deed of its own, because the deeds of a run's steps are counted to know how many are claimed.
        if (GrandPrizeIfLastStep is { Count: > 0 } prize)
            Game.PaidDeeds.SetDeed([(deed, Current!.Reward), (PaidDeeds.Of(deed, nameof(LadderClaim.GrandPrize)), prize)]);
        else Game.PaidDeeds.SetDeed(deed);

        LastAddedProgress = 0;
        filled.Claim(RunName);
        GotoNextStep();
        NoteProgress(claimed: 1);
        InitializeBasicEvent();
    }

    /// <summary>The start that a run's name contains.</summary>
    internal static DateTime? StartOf(string run) => EventPeriod.Moment(run.Split(RunNumberSeparator)[0]);

    protected void Add(string key, int points) => Prefs.SetInt(key, Sum(Prefs.GetInt(key), points));

    /// <summary>Adds two numbers, up to the largest possible.</summary>
    protected static int Sum(int first, int second) => (int)Math.Clamp((long)first + second, 0, int.MaxValue);

    /// <summary>Notes the progress of the stored run and its filled steps. Every change to the stored run must end with this.</summary>
    /// <param name="claimed">The number of steps that the current write claims.</param>
    protected void NoteProgress(int claimed = 0)
    {
        NoteRun(InFlight, claimed);
        if (!IsClaimReady) return;

        var points = CurrentCollectedAmount;
        var currentStep = CurrentCompletedSteps;
        for (var step = currentStep; step < Steps.Count && points >= Steps[step].Goal; step++)
        {
            var filledBefore = step - currentStep;
            filled.Add(RunName, step, uncountedClaims: claimed + filledBefore);
            points = KeepsSurplus(step) ? points - Steps[step].Goal : 0;
        }
    }

    /// <summary>
    /// Returns whether a filled step delays the next run. If another device has filled the step, its run replaces the stored one.
    /// </summary>
    private bool ReturnToFilledStep()
    {
        var filledSteps = CatchUp();
        if (IsClaimReady) return true;
        if (filledSteps is not [var (run, step), ..]) return false;

        var isAnyRunStored = Prefs.GetString(EndedRunKey) != "" || Prefs.GetString(RunKey) != "";
        if (!isAnyRunStored || run != RunName)
        {
            NoteRun(InFlight);
            ClearData();
            Prefs.SetString(EndedRunKey, run);
            Prefs.SetString(RunKey, "");
        }

        Fill(step);
        NoteRun(InFlight);
        return true;
    }

    /// <summary>
    /// Corrects the stored run after a sync, which may have brought less progress than was noted, or a claim from another device. Returns
    /// all filled steps.
    /// </summary>
    private List<(string Run, int Step)> CatchUp()
    {
        var run = RunName;
        var runs = LatestRuns;
        var runText = Prefs.GetString(RunKey);
        if (ProgressOf(run, runs) is { } noted)
        {
            if (runs[run] != TextOf(noted.Claims, InFlight))
            {
                ClearData();
                Prefs.SetString(RunKey, runText);
                Restore(noted);
            }

            var claims = Game.PaidDeeds.TimesDone(filled.DeedOf(run));
            for (var claim = noted.Claims; claim < claims && IsClaimReady; claim++) GotoNextStep();
            NoteRun(InFlight);
        }

        var filledSteps = filled.CatchUp().FindAll(one => one.Step >= 0 && one.Step < Steps.Count);

        // The goal may have become smaller since the player was last here.
        if (IsClaimReady && !filledSteps.Contains((RunName, CurrentCompletedSteps))) NoteProgress();
        return filledSteps;
    }

    /// <summary>
    /// Finds a run of this period to continue: one that a wrong clock has ended, that a filled step has interrupted, or that another device
    /// has begun.
    /// </summary>
    private Progress? FindEarlier(string except)
    {
        var runs = LatestRuns;
        var latest = runs.Keys.Where(IsUnfinished).Max(StringComparer.Ordinal);
        return latest is null ? null : ProgressOf(latest, runs);

        bool IsUnfinished(string run)
        {
            if (run == except) return false;
            if (Timer.Period is not { } period || StartOf(run) is not { } start || !period.Contains(start)) return false;
            return ProgressOf(run, runs) is { } earlier && CanContinue(run, earlier.Text);
        }
    }

    private string NameIn(EventPeriod period)
    {
        var (start, number) = LocateRun(period);
        // The first run has the plain name of its period, which older saves hold.
        return number > 0 && period.Contains(start) ? $"{start.Ticks}{RunNumberSeparator}{number}" : $"{period.Id}";
    }

    /// <summary>Notes the progress of the stored run among the latest runs.</summary>
    private void NoteRun(int inFlight, int claimed = 0)
    {
        if (RunName is not { Length: > 0 } run) return;
        var runs = LatestRuns;
        var notedClaims = ProgressOf(run, runs)?.Claims ?? 0;
        var claims = Math.Max(notedClaims, Game.PaidDeeds.TimesDone(filled.DeedOf(run)) + claimed);

        // The latest run stands at the end, so the oldest is forgotten first.
        runs.Remove(run);
        runs[run] = TextOf(claims, inFlight);
        if (runs.Count > MaxRememberedRuns) runs.RemoveAt(0);
        Store.Write(LatestRunsKey, runs);
    }

    /// <summary>The progress of the stored run, in the form that is kept under <see cref="LatestRunsKey"/>.</summary>
    private string TextOf(int claims, int inFlight)
    {
        var (numberKeys, textKey) = ProgressKeys;
        var numbers = numberKeys.Select(key => Prefs.GetInt(key)).ToArray();
        // In a ladder with points in flight, the last number is the amount collected.
        numbers[^1] = Sum(numbers[^1], inFlight);
        return JsonForms.Stored.Write(new Progress(claims, textKey is null ? "" : Prefs.GetString(textKey), numbers));
    }

    private void Restore(Progress run)
    {
        foreach (var (key, number) in ProgressKeys.Numbers.Zip(run.Numbers)) Prefs.SetInt(key, number);
        if (ProgressKeys.Text is { } textKey) Prefs.SetString(textKey, run.Text);
    }

    private static Progress? ProgressOf(string run, OrderedDictionary<string, string> runs) =>
        JsonForms.Stored.Read<Progress>(runs.GetValueOrDefault(run)) is { Numbers: not null, Text: not null } known ? known : null;

    /// <param name="Claims">The number of claims in this run. It shows which of two devices is further on, even if the ladder has
    /// started over.</param>
    private sealed record Progress(int Claims, string Text, int[] Numbers);
}
