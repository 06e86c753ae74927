using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play.Lessons;

/// <summary>
/// The lesson of a level: shows the player some moves, one after another, and lets nothing else happen until they are made. It is
/// given on every play of its level; only a booster is taught once.
/// </summary>
public sealed class Match3TutorialController : IPlayerGate
{
    private const double PollInterval = 0.1;

    /// <summary>After a special sweet was fired, the lesson goes on a little later.</summary>
    private const double TapDelay = 0.5;

    /// <summary>Jam cups are taught in this level. Whoever is past it is told with the first ones that come.</summary>
    private const int JamCupsLevel = 306;

    /// <summary>The lesson still has to be given.</summary>
    public bool HasTutorial { get; private set; }

    /// <summary>The player is being led, and can't turn to other things.</summary>
    public bool IsAnyTutorialActive => routine is { IsRunning: true } && !step.IsFree;

    /// <summary>The step that is shown now.</summary>
    public TutorialModel? Shown { get; private set; }

    public event Action? Changed;

    /// <summary>The last step is over, or the player has skipped the rest.</summary>
    public event Action? Ended;

    private readonly Level level;
    private readonly InLevelBoosters boosters;
    private readonly TutorialManager? learnt;
    private readonly List<TutorialModel> steps;

    /// <summary>Where each special sweet was first seen.</summary>
    private readonly Dictionary<DropCandyItemModel, MyBoardItemSquarePosition> births = [];
    private TutorialModel step = new();
    private bool isDone = true;
    private Routine? routine;
    private Hold? hints;
    private Match3BoosterType selected;

    /// <param name="learnt">What the player has learnt already; null: nothing, and nothing is kept.</param>
    internal Match3TutorialController(Level level, InLevelBoosters boosters, CandyLevelData data, int number, TutorialManager? learnt)
    {
        (this.level, this.boosters, this.learnt) = (level, boosters, learnt);
        steps = [.. data.tutorialBaseData.SelectMany(TutorialModel.Read)];
        AddJamCups(data, number);
        HasTutorial = steps.Count > 0 && (data.tutorialMaxLevelNumber == 0 || number < data.tutorialMaxLevelNumber);
        level.Events.Swapped += (_, _) => EndStep();
        level.Events.Tapped += _ => EndStep();
        level.Events.PowerUpCreated += _ => NoteBirths();
        level.Events.BoosterUsed += type =>
        {
            if (step.IsFree && InLevelBoosters.All.Contains(type)) EndStep();
        };
        boosters.SelectionChanged += NoticeSelection;
    }

    public void StartTutorials()
    {
        if (!HasTutorial || routine is not null) return;
        level.Controls.Gate = this;
        routine = level.Clock.Run(Teach(), level.Life);
    }

    public void SkipTutorial()
    {
        if (!HasTutorial) return;
        routine?.Stop();
        End();
    }

    /// <summary>The player presses the baker's words.</summary>
    public void PressBubble()
    {
        if (Shown is { IsRead: true }) EndStep();
    }

    /// <summary>Does what the present step waits for, as the player would.</summary>
    public void MockUserInput()
    {
        if (isDone || step.IsFree) return;
        if (step.Swap is var (from, to)) level.Controls.OnSwap(from, to - from);
        if (step.Tap is { } tap) level.Controls.OnDoubleClick(tap);
        if (step.Target is { } target) boosters.UseOn(target);
        else if (step.Booster != Match3BoosterType.None) boosters.Select(step.Booster);
        PressBubble();
    }

    public bool IsSwapActionAllowed(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
        step.IsFree || (!isDone && (step.Swap == (from, to) || step.Swap == (to, from)));

    public bool IsClickActionAllowed(MyBoardItemSquarePosition pos) =>
        step.IsFree || (!isDone && (step.Target == pos || (step.Swap is var (from, to) && (pos == from || pos == to))));

    public bool IsDoubleClickActionAllowed(MyBoardItemSquarePosition pos) => step.IsFree || (!isDone && step.Tap == pos);

    public bool IsBoosterSelectionAllowed(Match3BoosterType type) => step.IsFree || (!isDone && step.Booster == type && step.Target is null);

    private bool IsOver => level.State is BoardStateEnum.Complete or BoardStateEnum.Fail;

    private IEnumerable<Wait> Teach()
    {
        for (var i = 0; i < steps.Count; i++)
        {
            if (i > 0) yield return steps[i].Wait > 0 ? Wait.Seconds(steps[i].Wait) : Wait.Until(() => level.IsAtRest, PollInterval);
            if (IsOver) break;
            if (Find(steps[i], i > 0 ? steps[i - 1] : null) is not { } found) continue;
            (step, isDone) = (found, false);
            Learn(step.Booster);
            if (step.IsFree) GiveHintsBack();
            else hints ??= level.Hints.DeActivateHints("Lesson");
            var began = level.Clock.Now;
            yield return Wait.Until(() => isDone || IsOver || level.Clock.Now >= began + step.Delay);
            if (!isDone && !IsOver) Show(step);
            yield return Wait.Until(() => isDone || IsOver || level.Clock.Now >= began + step.Length);
            EndStep();
            if (step is { Tap: not null, IsFree: false }) yield return Wait.Seconds(TapDelay);
        }
        End();
    }

    /// <summary>
    /// The step as it can be shown now. One that goes on with the special sweet of the step before follows that sweet, which may have
    /// fallen since. Null when there is nothing left to show.
    /// </summary>
    private TutorialModel? Find(TutorialModel planned, TutorialModel? before)
    {
        if (planned.Target is { } target)
            return boosters.Selected == planned.Booster && boosters.CanUseOn(planned.Booster, target) ? planned : null;
        if (planned.Booster != Match3BoosterType.None)
            return boosters.Count(planned.Booster) > 0 && !HasLearnt(planned.Booster) ? planned : null;
        if ((planned.Tap ?? planned.Swap?.From) is not { } place) return planned;
        var made = before?.Swap?.To == place ? FindBornAt(place) : null;
        if (planned.Tap is not null)
        {
            if (made is { } now && now != place) return planned with { Tap = now, Arrow = now, Lit = [now] };
            return planned.IsFree || !level.IsAtRest || level.Board[place].HasFreePowerBoost ? planned : null;
        }
        if (made is not { } sweet) return planned;
        var (from, to) = planned.Swap!.Value;
        foreach (var partner in MyBoardItemSquarePosition.FourNeighbours.Prepend(to - from).Select(side => sweet + side))
            if (level.Board[partner] is { IsSwapableItem: true, IsEmpty: false })
                return (sweet, partner) == (from, to) ? planned : planned with { Swap = (sweet, partner), Lit = [sweet, partner] };
        return null;
    }

    private void NoteBirths()
    {
        if (!HasTutorial) return;
        foreach (var square in level.Board.AllSquares.Where(square => square.HasFreePowerBoost)) births.TryAdd(square.Drop!, square.Pos);
    }

    private MyBoardItemSquarePosition? FindBornAt(MyBoardItemSquarePosition place) => level.Board.AllSquares
        .FirstOrDefault(square => square.HasFreePowerBoost && births.TryGetValue(square.Drop!, out var birth) && birth == place)?.Pos;

    // Boosters also say so when they only stir.
    private void NoticeSelection()
    {
        if (selected == boosters.Selected) return;
        selected = boosters.Selected;
        if (step.EndsOnTaking(selected)) EndStep();
    }

    // Only what the step allows can happen at all, so whatever happens ends it.
    private void EndStep()
    {
        isDone = true;
        Show(null);
    }

    private void Show(TutorialModel? shown)
    {
        if (Shown == shown) return;
        Shown = shown;
        Changed?.Invoke();
    }

    private void End()
    {
        HasTutorial = false;
        level.Controls.Gate = null;
        EndStep();
        GiveHintsBack();
        Ended?.Invoke();
    }

    private void GiveHintsBack()
    {
        if (hints is null) return;
        level.Hints.ActivateHints(hints);
        hints = null;
    }

    private bool HasLearnt(Match3BoosterType type) => Booster.Of(type) is { } booster && learnt?.IsTutorialComplete(booster.Lesson) == true;

    private void Learn(Match3BoosterType type)
    {
        if (Booster.Of(type) is { } booster) learnt?.CompleteTutorial(booster.Lesson);
    }

    private void AddJamCups(CandyLevelData data, int number)
    {
        if (learnt is null || number < JamCupsLevel || learnt.IsTutorialComplete(TutorialDataType.JamCupsTutorial)) return;
        var hasCups = data.squareGroupBlocks.Exists(block => block.SquareGroupBlockType == SquareGroupBlockType.JamCupsBlock);
        if (number > JamCupsLevel && !hasCups) return;
        if (number > JamCupsLevel) steps.Add(new() { IsRead = true, Text = "Tutorial/puzzle.tutorial.smoothie.third", CanSkip = true });
        learnt.CompleteTutorial(TutorialDataType.JamCupsTutorial);
    }
}
