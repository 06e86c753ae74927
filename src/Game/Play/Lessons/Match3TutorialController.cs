using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play.Lessons;

/// <summary>
/// The lesson of a level: shows the player some moves, one after another, and lets nothing else happen until they are made. Robots
/// and tests, who start the level itself, never meet it.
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
    private readonly string name;
    private readonly List<TutorialModel> steps;
    private TutorialModel step = new();
    private bool isDone = true;
    private Routine? routine;
    private Hold? hints;
    private Match3BoosterType selected;

    /// <param name="learnt">What the player has learnt already; null: nothing, and nothing is kept.</param>
    internal Match3TutorialController(Level level, InLevelBoosters boosters, CandyLevelData data, int number, TutorialManager? learnt)
    {
        (this.level, this.boosters, this.learnt, name) = (level, boosters, learnt, $"Level{number}");
        steps = [.. data.tutorialBaseData.SelectMany(TutorialModel.Read)];
        if (learnt?.IsTutorialComplete(name) == true || (data.tutorialMaxLevelNumber != 0 && number >= data.tutorialMaxLevelNumber)) steps.Clear();
        AddJamCups(data, number);
        HasTutorial = steps.Count > 0;
        level.Events.Swapped += (_, _) => EndStep();
        level.Events.Tapped += _ => EndStep();
        boosters.SelectionChanged += NoticeSelection;
    }

    public void StartTutorials()
    {
        if (!HasTutorial) return;
        level.Controls.Gate = this;
        routine = level.Clock.Run(Teach(), level.Life);
    }

    public void SkipTutorial()
    {
        if (!HasTutorial) return;
        routine?.Stop();
        foreach (var left in steps) Learn(left.Booster);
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
            if (Find(steps[i], isFirst: i == 0) is not { } found) continue;
            (step, isDone) = (found, false);
            if (step.IsFree) GiveHintsBack();
            else hints ??= level.Hints.DeActivateHints("Lesson");
            var began = level.Clock.Now;
            yield return Wait.Until(() => isDone || IsOver || level.Clock.Now >= began + step.Delay);
            if (!isDone && !IsOver) Show(step);
            yield return Wait.Until(() => isDone || IsOver || level.Clock.Now >= began + step.Length);
            EndStep();
            if (step.Target is not null) Learn(step.Booster);
            if (step is { Tap: not null, IsFree: false }) yield return Wait.Seconds(TapDelay);
        }
        End();
    }

    /// <summary>
    /// The step with its squares as they are now: what an earlier step has made may have fallen since. Null when there is nothing
    /// left to show.
    /// </summary>
    private TutorialModel? Find(TutorialModel planned, bool isFirst)
    {
        if (planned.Target is { } target) return boosters.Selected == planned.Booster && boosters.CanUseOn(planned.Booster, target) ? planned : null;
        if (planned.Booster != Match3BoosterType.None) return boosters.Count(planned.Booster) > 0 && !HasLearnt(planned.Booster) ? planned : null;
        if (isFirst || (planned.Tap ?? planned.Swap?.From) is not { } place) return planned;
        if (FindPowerUp(place) is not { } made) return planned.Tap is null ? planned : null;
        if (planned.Tap is not null) return planned with { Tap = made, Lit = [made] };
        var (from, to) = planned.Swap!.Value;
        var partners = MyBoardItemSquarePosition.FourNeighbours.Prepend(to - from).Select(side => made + side);
        foreach (var partner in partners)
            if (level.Board[partner] is { IsSwapableItem: true, IsEmpty: false }) return planned with { Swap = (made, partner), Lit = [made, partner] };
        return null;
    }

    private MyBoardItemSquarePosition? FindPowerUp(MyBoardItemSquarePosition place) =>
        level.Board.AllSquares.Where(square => square.HasFreePowerBoost).MinBy(square => square.Pos.EuclideanDistanceTo(place))?.Pos;

    // Boosters also say so when they only stir.
    private void NoticeSelection()
    {
        if (selected == boosters.Selected) return;
        selected = boosters.Selected;
        EndStep();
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
        learnt?.CompleteTutorial(name);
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
