using Dornapel.Game.Board;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>
/// An event in which one kind of sweet, collected in won levels, fills one step after the other. A step that is filled waits for
/// the player however late he comes: the next run begins only once it is claimed.
/// </summary>
public abstract class LadderEvent(Vexo_EventsStarterController events, string eventName, IReadOnlyList<LadderStep> steps)
    : Vexo_IBasicEvent(events, eventName)
{
    public IReadOnlyList<LadderStep> Steps => steps;

    /// <summary>How many steps are claimed.</summary>
    public abstract int CurrentCompletedSteps { get; }

    /// <summary>Towards the current step; it may be more than that asks for.</summary>
    public abstract int CurrentCollectedAmount { get; }

    /// <summary>Null when all are claimed.</summary>
    public LadderStep? Current => steps.ElementAtOrDefault(CurrentCompletedSteps);

    public bool IsClaimReady => Timer.IsEventIsUnlocked && Current is { } step && CurrentCollectedAmount >= step.Goal;

    /// <summary>Paid with the last step.</summary>
    public virtual RewardList JackpotReward => [];

    public override RewardList PendingRewards => IsClaimReady ? [.. Current!.Reward, .. PrizeOfThisStep] : [];

    /// <summary>The current step is the last.</summary>
    public bool IsJackpotClaimReady => CurrentCompletedSteps == steps.Count - 1;

    protected SPrefs Prefs => Game.SPrefs;

    protected abstract DropItemType currentDropType { get; }

    /// <summary>What is stored belongs to an earlier run, or nothing is stored.</summary>
    protected abstract bool IsRunOver { get; }

    private RewardList PrizeOfThisStep => IsJackpotClaimReady ? JackpotReward : [];

    public override void InitializeBasicEvent()
    {
        if (Timer.IsEventActiveAndUnlocked && IsRunOver && !IsClaimReady) OnTakeParticipation();
    }

    public override bool CanCollectProgress() => IsEventRunning() && !IsRunOver && Current is not null;

    public override int FetchEventProgress() => CanCollectProgress() ? Tally.ScoreAmount : 0;

    public override EventStateData? GetEventStateData() =>
        Current is { } step ? new(step.Picture, CurrentCollectedAmount, step.Goal) { dropItemType = currentDropType } : null;

    public override void DropDestroyed(DropItemType drop)
    {
        if (drop == currentDropType) Tally.IncreaseScore();
    }

    public sealed override void OnPointsWon(int points)
    {
        Book(points);
        LastAddedProgress += points;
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
        ClearData();
        InitializeBasicEvent();
    });

    protected abstract void OnTakeParticipation();

    protected abstract void Book(int points);

    /// <summary>Stores that the current step is claimed.</summary>
    protected abstract void GotoNextStep();

    /// <summary>Forgets the run, and all that was collected in it.</summary>
    protected abstract void ClearData();

    protected sealed override void MarkCollected()
    {
        LastAddedProgress = 0;
        GotoNextStep();
        InitializeBasicEvent();
    }

    protected void Add(string key, int points) => Prefs.SetInt(key, Sum(Prefs.GetInt(key), points));

    protected static int Sum(int some, int more) => (int)Math.Clamp((long)some + more, 0, int.MaxValue);
}
