using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// An event in which one kind of sweet, collected in won levels, fills one step after the other. A step that is filled waits for
/// the player however late he comes: the next run begins only once it is claimed.
/// </summary>
public abstract class LadderEvent : Vexo_IBasicEvent
{
    /// <summary>Divides the start of a run from its number. The first run of a period has no number.</summary>
    internal const char Numbering = '.';

    private const int MostRuns = 12;

    public IReadOnlyList<LadderStep> Steps { get; }

    /// <summary>How many steps are claimed.</summary>
    public abstract int CurrentCompletedSteps { get; }

    /// <summary>Towards the current step; it may be more than that asks for.</summary>
    public abstract int CurrentCollectedAmount { get; }

    /// <summary>Null when all are claimed.</summary>
    public LadderStep? Current => Steps.ElementAtOrDefault(CurrentCompletedSteps);

    public bool IsClaimReady => Timer.IsEventIsUnlocked && Current is { } step && CurrentCollectedAmount >= step.Goal;

    /// <summary>Paid with the last step.</summary>
    public virtual RewardList JackpotReward => [];

    public override RewardList PendingRewards => IsClaimReady ? [.. Current!.Reward, .. PrizeOfThisStep] : [];

    /// <summary>The current step is the last.</summary>
    public bool IsJackpotClaimReady => CurrentCompletedSteps == Steps.Count - 1;

    public override int WinsNeeded => Current is null ? 0 : 1;

    protected override bool IsInviting => base.IsInviting && Current is not null;

    protected SPrefs Prefs => Game.SPrefs;

    protected abstract DropItemType currentDropType { get; }

    /// <summary>What is stored belongs to an earlier run, or nothing is stored.</summary>
    protected abstract bool IsRunOver { get; }

    /// <summary>Holds a text from the start of a run until the end of its period.</summary>
    protected abstract string RunKey { get; }

    /// <summary>The numbers and the text, if there is one, that say how far a run has come.</summary>
    protected abstract (string[] Numbers, string? Text) ProgressKeys { get; }

    /// <summary>Until its reward is claimed, nothing more counts.</summary>
    private bool IsFull => IsClaimReady && !KeepsRest(CurrentCompletedSteps);

    private RewardList PrizeOfThisStep => IsJackpotClaimReady ? JackpotReward : [];

    /// <summary>The run that is stored, once its period has ended.</summary>
    private string EndedRunKey => $"{EventName}_EndedPeriod";

    /// <summary>
    /// How far the player is in this run and was in the last ones, on whichever device. There a run goes on that a wrong clock has
    /// ended, or that a filled step of an earlier one has held up.
    /// </summary>
    private string RunsKey => $"{EventName}_Runs";

    private OrderedDictionary<string, string> Runs => Store.Read<OrderedDictionary<string, string>>(RunsKey) ?? [];

    /// <summary>The earliest moment at which the stored run could begin.</summary>
    protected DateTime? RunStart => StartOf(Run);

    /// <summary>Won, and not yet among what is collected. It goes on to the next run.</summary>
    protected virtual int InFlight => 0;

    /// <summary>The name of the run that is stored: the same on all devices, whenever each has begun it.</summary>
    private string Run => Prefs.GetString(EndedRunKey) is { Length: > 0 } ended ? ended
        : Timer.Period is { } period ? NameIn(period) : "";

    private readonly FilledSteps filled;

    protected LadderEvent(Vexo_EventsStarterController events, string eventName, IReadOnlyList<LadderStep> steps) : base(events, eventName)
    {
        Steps = steps;
        filled = new(Game, EventName);
        Game.CloudSave.UserData.Follow(EventName, texts: [EndedRunKey]);
        Game.CloudSave.UserData.Follow(EventName, texts: [RunsKey], way: JoinWay.Grows);
    }

    public override void InitializeBasicEvent()
    {
        if (!Timer.IsEventIsUnlocked || IsWaiting()) return;
        if (!Timer.IsEventIsActive || !IsRunOver) return;
        NoteRun();
        // A run that has ended by itself doesn't begin again.
        var over = Prefs.GetString(EndedRunKey) == "" ? Run : "";
        Prefs.SetString(EndedRunKey, "");
        OnTakeParticipation();
        if (FindEarlier(except: over) is { } earlier) Put(earlier);
        Note();
    }

    public sealed override void OnPeriodEnded(EventPeriod period)
    {
        if (Prefs.GetString(RunKey) == "") return;
        Prefs.SetString(EndedRunKey, NameIn(period));
        Prefs.SetString(RunKey, "");
        CatchUp();
        Note();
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
        // The fireworks of the win that has filled it fly along.
        if (!IsFull || LastAddedProgress > 0) LastAddedProgress += points;
        Book(points);
        Note();
    }

    /// <summary>Pays the current step and moves on to the next, in one write. Null while it is not filled.</summary>
    public LadderClaim? ClaimRewards()
    {
        LadderClaim? claim = null;
        Prefs.InOneWrite(() =>
        {
            var prize = PrizeOfThisStep;
            if (Game.Rewards.Claim(Current?.Reward ?? [], () => IsClaimReady, MarkCollected) is not { } reward) return;
            claim = new(reward, prize.Count > 0 ? Game.Rewards.Grant(prize) : null);
            Prefs.AfterWrite(SetStatus);
        });
        return claim;
    }

    /// <summary>For testers, tests and scenes: as if a won level had brought so many.</summary>
    public void AddIntoCollection(int points) => Prefs.InOneWrite(() =>
    {
        if (IsOffered && Current is not null) OnPointsWon(points);
    });

    /// <summary>For testers, tests and scenes: the ladder is empty again.</summary>
    public void ClearProgress() => Prefs.InOneWrite(() =>
    {
        LastAddedProgress = 0;
        Skip(ClearData);
        InitializeBasicEvent();
    });

    /// <summary>For testers, who go to another step: this one waits no more.</summary>
    protected void Skip(Action go) => Prefs.InOneWrite(() =>
    {
        filled.Forget(Run);
        var runs = Runs;
        if (runs.Remove(Run)) Store.Write(RunsKey, runs);
        go();
        Note();
    });

    protected abstract void OnTakeParticipation();

    protected abstract void Book(int points);

    /// <summary>Stores that all steps before this one are claimed, and that it is filled.</summary>
    protected abstract void Fill(int step);

    /// <summary>Whether what is more than the step asks for counts for the next one.</summary>
    protected abstract bool KeepsRest(int step);

    /// <summary>Stores that the current step is claimed.</summary>
    protected abstract void GotoNextStep();

    /// <summary>
    /// For a ladder with several runs in a period: the number of the stored one, from 0, and the earliest moment at which it could begin.
    /// Two devices that have begun it at different hours must get the same.
    /// </summary>
    protected virtual (DateTime Start, int Number) PlaceIn(EventPeriod period) => (period.Start, 0);

    /// <summary>Whether an earlier run of this period isn't over yet.</summary>
    /// <param name="text">What it has stored under the text of its <see cref="ProgressKeys"/>.</param>
    protected virtual bool GoesOn(string run, string text) => run == Run;

    /// <summary>Forgets the run, and all that was collected in it.</summary>
    protected abstract void ClearData();

    protected sealed override void MarkCollected()
    {
        var deed = filled.DeedOf(Run);
        // The grand prize is a deed of its own, however it is claimed: a period's steps are counted by theirs.
        if (PrizeOfThisStep is { Count: > 0 } prize)
            Game.PaidDeeds.Name([(deed, Current!.Reward), (PaidDeeds.Of(deed, nameof(LadderClaim.GrandPrize)), prize)]);
        else Game.PaidDeeds.Name(deed);
        LastAddedProgress = 0;
        filled.Claim(Run);
        GotoNextStep();
        Note(claimed: 1);
        InitializeBasicEvent();
    }

    internal static DateTime? StartOf(string run) => EventPeriod.Moment(run.Split(Numbering)[0]);

    protected void Add(string key, int points) => Prefs.SetInt(key, Sum(Prefs.GetInt(key), points));

    protected static int Sum(int some, int more) => (int)Math.Clamp((long)some + more, 0, int.MaxValue);

    /// <summary>After every change of what is stored of the run.</summary>
    protected void Note(int claimed = 0)
    {
        NoteRun(InFlight, claimed);
        if (!IsClaimReady) return;
        var step = CurrentCompletedSteps;
        var left = CurrentCollectedAmount;
        for (; step < Steps.Count && left >= Steps[step].Goal; step++)
        {
            filled.Add(Run, step, claimed++);
            left = KeepsRest(step) ? left - Steps[step].Goal : 0;
        }
    }

    /// <summary>
    /// Whether a filled step holds up the next run. One that another device has filled takes the place of the stored run.
    /// </summary>
    private bool IsWaiting()
    {
        var all = CatchUp();
        if (IsClaimReady) return true;
        if (all is not [var (run, step), ..]) return false;
        if (run != Run || (Prefs.GetString(EndedRunKey) == "" && Prefs.GetString(RunKey) == ""))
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
    /// After a sync the stored run may be that of the device that was less far, and a step of it claimed on the other. Gives all filled
    /// steps that wait.
    /// </summary>
    private List<(string Run, int Step)> CatchUp()
    {
        var run = Run;
        var runs = Runs;
        var start = Prefs.GetString(RunKey);
        if (Of(run, runs) is { } known)
        {
            if (runs[run] != TextOf(known.Claims, InFlight))
            {
                ClearData();
                Prefs.SetString(RunKey, start);
                Put(known);
            }
            var claims = Game.PaidDeeds.TimesDone(filled.DeedOf(run));
            for (var i = known.Claims; i < claims && IsClaimReady; i++) GotoNextStep();
            NoteRun(InFlight);
        }
        var all = filled.CatchUp().FindAll(one => one.Step >= 0 && one.Step < Steps.Count);
        // The game may ask for less than it did when the player was last here.
        if (IsClaimReady && !all.Contains((Run, CurrentCompletedSteps))) Note();
        return all;
    }

    /// <summary>
    /// An earlier run of this period that goes on: a wrong clock has ended it, a filled step held it up, or another device has begun it.
    /// </summary>
    private Progress? FindEarlier(string except)
    {
        var runs = Runs;
        var last = runs.Keys.Where(GoesOnNow).Max(StringComparer.Ordinal);
        return last is null ? null : Of(last, runs);

        bool GoesOnNow(string run) => run != except && StartOf(run) is { } start && Timer.Period?.Contains(start) == true
            && Of(run, runs) is { } earlier && GoesOn(run, earlier.Text);
    }

    private string NameIn(EventPeriod period)
    {
        var (start, number) = PlaceIn(period);
        // The first run has always had the period's name.
        return number > 0 && period.Contains(start) ? $"{start.Ticks}{Numbering}{number}" : $"{period.Id}";
    }

    private void NoteRun(int inFlight = 0, int claimed = 0)
    {
        if (Run is not { Length: > 0 } run) return;
        var runs = Runs;
        var claims = Math.Max(Of(run, runs)?.Claims ?? 0, Game.PaidDeeds.TimesDone(filled.DeedOf(run)) + claimed);
        runs.Remove(run);
        runs[run] = TextOf(claims, inFlight);
        if (runs.Count > MostRuns) runs.RemoveAt(0);
        Store.Write(RunsKey, runs);
    }

    /// <summary>The stored run, as it is noted.</summary>
    private string TextOf(int claims, int inFlight)
    {
        var (keys, text) = ProgressKeys;
        var numbers = keys.Select(key => Prefs.GetInt(key)).ToArray();
        numbers[^1] = Sum(numbers[^1], inFlight);
        return JsonForms.Stored.Write(new Progress(claims, text is null ? "" : Prefs.GetString(text), numbers));
    }

    private void Put(Progress run)
    {
        foreach (var (key, number) in ProgressKeys.Numbers.Zip(run.Numbers)) Prefs.SetInt(key, number);
        if (ProgressKeys.Text is { } text) Prefs.SetString(text, run.Text);
    }

    private static Progress? Of(string run, OrderedDictionary<string, string> runs) =>
        JsonForms.Stored.Read<Progress>(runs.GetValueOrDefault(run)) is { Numbers: not null, Text: not null } known ? known : null;

    /// <param name="Claims">In this run. Of two devices' runs that with more is further: after its last step
    /// a ladder may begin again.</param>
    private sealed record Progress(int Claims, string Text, int[] Numbers);
}
