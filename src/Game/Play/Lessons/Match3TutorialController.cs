using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play.Lessons;

/// <summary>
/// The lesson of a level. It shows the player one move after another, and allows nothing else until the move is made. Every play of the
/// level repeats the lesson, but a booster is taught only once.
/// </summary>
public sealed class Match3TutorialController : IPlayerGate
{
    private const double PollInterval = 0.1;

    /// <summary>The delay in seconds before the lesson continues after a special sweet was fired.</summary>
    private const double TapDelay = 0.5;

    /// <summary>
    /// The level that teaches jam cups. Players who are already past it learn about jam cups in the first level that has some.
    /// </summary>
    private const int JamCupsLevel = 306;
    private const string JamCupsText = "Tutorial/puzzle.tutorial.smoothie.third";

    /// <summary>Whether the level has a lesson that isn't over yet.</summary>
    public bool HasTutorial { get; private set; }

    /// <summary>Whether any step had something to show. In another try, everything may be learnt already.</summary>
    public bool HasTaught { get; private set; }

    /// <summary>Whether the player is being guided, and can't do anything else.</summary>
    public bool IsAnyTutorialActive => routine is { IsRunning: true } && !activeTutorial.IsFree;

    /// <summary>Whether a robot should wait for the current step, because it asks for an action or soon ends by itself.</summary>
    public bool IsWorthWaiting => routine is { IsRunning: true } && (!activeTutorial.IsFree || double.IsFinite(activeTutorial.Length));

    /// <summary>The step on the screen.</summary>
    public TutorialModel? Shown { get; private set; }

    /// <summary>The indexes of the steps that had nothing to show when they were due.</summary>
    public IReadOnlyList<int> SkippedSteps => skippedSteps;

    public event Action? Changed;

    /// <summary>The last step has ended, or the player has skipped the rest.</summary>
    public event Action? Ended;

    private readonly Level level;
    private readonly InLevelBoosters boosters;
    private readonly TutorialManager? learnt;
    private readonly List<TutorialModel> tutorials;
    private readonly List<int> skippedSteps = [];

    /// <summary>The square where each special sweet was first seen.</summary>
    private readonly Dictionary<DropCandyItemModel, MyBoardItemSquarePosition> births = [];
    private TutorialModel activeTutorial = new();
    private bool isStepDone = true;
    private Routine? routine;
    private Hold? hintHold;
    private Match3BoosterType selected;

    /// <param name="learnt">The lessons that the player has completed. With null there are none, and none are stored.</param>
    internal Match3TutorialController(Level level, InLevelBoosters boosters, CandyLevelData data, int number, TutorialManager? learnt)
    {
        this.level = level;
        this.boosters = boosters;
        this.learnt = learnt;
        tutorials = [.. data.tutorialBaseData.SelectMany(TutorialViewFactory.Create).Select(WithoutMissingSquares)];
        AddJamCups(data, number);
        HasTutorial = tutorials.Count > 0 && data.GivesLessonAt(number);
        // A swap or a tap ends the current step.
        level.Events.Swapped += (_, _) => OnTutorialComplete();
        level.Events.Tapped += _ => OnTutorialComplete();
        level.Events.PowerUpCreated += _ => NoteBirths();
        level.Events.BoosterUsed += OnBoardClickAction;
        boosters.SelectionChanged += NoticeSelection;
    }

    public void StartTutorials()
    {
        if (!HasTutorial || routine is not null) return;
        level.Controls.Gate = this;
        routine = level.Clock.Run(WaitAndShowTutorial(), level.Life);
    }

    public void SkipTutorial()
    {
        if (!HasTutorial) return;
        routine?.Stop();
        EndTutorials();
    }

    /// <summary>Called when the player presses the baker's speech bubble.</summary>
    public void PressBubble()
    {
        if (Shown is { HasBubbleToPress: true }) OnTutorialComplete();
    }

    /// <summary>Does what the current step asks for, as the player would.</summary>
    public void MockUserInput()
    {
        if (isStepDone || activeTutorial.IsFree) return;
        if (activeTutorial.Swap is { } swap) level.Controls.OnSwap(swap.From, swap.To - swap.From);
        if (activeTutorial.Tap is { } tap) level.Controls.OnDoubleClick(tap);
        if (activeTutorial.Target is { } target) boosters.UseOn(target);
        else if (activeTutorial.Booster != Match3BoosterType.None)
        {
            var isSelected = boosters.Select(activeTutorial.Booster);
            // Without the booster, the step is skipped.
            if (!isSelected) OnTutorialComplete();
        }

        PressBubble();
    }

    public bool IsSwapActionAllowed(MyBoardItemSquarePosition from, MyBoardItemSquarePosition to) =>
        activeTutorial.IsFree || (!isStepDone && (activeTutorial.Swap == (from, to) || activeTutorial.Swap == (to, from)));

    public bool IsClickActionAllowed(MyBoardItemSquarePosition pos)
    {
        if (activeTutorial.IsFree) return true;
        if (isStepDone) return false;
        if (activeTutorial.Swap is { } swap && (pos == swap.From || pos == swap.To)) return true;
        return activeTutorial.Target == pos;
    }

    public bool IsDoubleClickActionAllowed(MyBoardItemSquarePosition pos) =>
        activeTutorial.IsFree || (!isStepDone && activeTutorial.Tap == pos);

    public bool IsBoosterSelectionAllowed(Match3BoosterType type) =>
        activeTutorial.IsFree || (!isStepDone && activeTutorial.Booster == type && activeTutorial.Target is null);

    private IEnumerable<Wait> WaitAndShowTutorial()
    {
        for (var i = 0; i < tutorials.Count; i++)
        {
            var waitAfterPrevious = i > 0 ? tutorials[i].NextTutorialWait : 0;
            if (waitAfterPrevious > 0) yield return Wait.Seconds(waitAfterPrevious);
            else yield return Wait.Until(() => level.IsAtRest, every: PollInterval);
            if (level.IsOver) break;

            if (Find(tutorials[i], i > 0 ? tutorials[i - 1] : null) is not { } found)
            {
                skippedSteps.Add(i);
                continue;
            }
            StartTutorial(found);
            var startTime = level.Clock.Now;
            yield return Wait.Until(() => isStepDone || level.IsOver || level.Clock.Now >= startTime + activeTutorial.Delay);
            if (!isStepDone && !level.IsOver) Show(activeTutorial);
            yield return Wait.Until(() => isStepDone || level.IsOver || level.Clock.Now >= startTime + activeTutorial.Length);
            OnTutorialComplete();
            if (activeTutorial is { Tap: not null, IsFree: false }) yield return Wait.Seconds(TapDelay);
        }
        EndTutorials();
    }

    /// <summary>
    /// Adapts a step to the board as it is now. If it uses the special sweet of the step before, it follows that sweet, which may have
    /// fallen since. Returns null if there is nothing left to show.
    /// </summary>
    private TutorialModel? Find(TutorialModel planned, TutorialModel? before)
    {
        if (planned.Target is { } target)
            return boosters.Selected == planned.Booster && boosters.CanUseOn(planned.Booster, target) ? planned : null;
        if (planned.Booster != Match3BoosterType.None) return FindBoosterStep(planned);
        if ((planned.Tap ?? planned.Swap?.From) is not { } pos) return planned;
        var madeSweetPos = before?.Swap?.To == pos ? FindBornAt(pos) : null;
        return planned.Tap is not null ? FindTap(planned, pos, madeSweetPos) : FindSwap(planned, madeSweetPos);
    }

    /// <param name="madeSweetPos">The square of the special sweet that the step before has made, or null.</param>
    private TutorialModel? FindTap(TutorialModel planned, MyBoardItemSquarePosition pos, MyBoardItemSquarePosition? madeSweetPos)
    {
        if (madeSweetPos is { } sweetPos && sweetPos != pos)
            return planned with { Tap = sweetPos, arrowPosition = sweetPos, squarePositions = [sweetPos] };
        // While the board moves, the sweet may still appear.
        var isPossible = planned.IsFree || !level.IsAtRest || level.Board[pos].HasFreePowerBoost;
        return isPossible ? planned : null;
    }

    /// <param name="madeSweetPos">The square of the special sweet that the step before has made, or null.</param>
    private TutorialModel? FindSwap(TutorialModel planned, MyBoardItemSquarePosition? madeSweetPos)
    {
        var (from, to) = planned.Swap!.Value;
        if (madeSweetPos is not { } sweetPos)
        {
            // A swap that would only be swapped back could never end the step.
            var isPossible = planned.IsFree || !level.IsAtRest || level.Search.IsMove(from, to);
            return isPossible ? planned : null;
        }

        // The planned direction comes first. If there is nothing to swap with, any other will do.
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours.Prepend(to - from))
        {
            var partner = sweetPos + side;
            if (level.Board[partner] is not { IsSwapableItem: true, IsEmpty: false }) continue;
            if (sweetPos == from && partner == to) return planned;
            return planned with { Swap = (sweetPos, partner), squarePositions = [sweetPos, partner] };
        }
        return null;
    }

    private TutorialModel? FindBoosterStep(TutorialModel planned)
    {
        if (HasLearnt(planned.Booster)) return null;
        if (boosters.Count(planned.Booster) > 0) return planned;
        // Players without the booster can buy one in the bar. They may have too few coins, so they can skip the step.
        var hasSave = learnt is not null;
        var canBuy = hasSave && boosters.IsUnlocked(planned.Booster) && !boosters.Disabled.Contains(planned.Booster);
        return canBuy ? planned with { skipVisible = true } : null;
    }

    // A designer may have removed squares from the board after writing the lesson.
    private TutorialModel WithoutMissingSquares(TutorialModel step) =>
        step with { squarePositions = [.. step.squarePositions.Where(at => level.Board[at].IsBase)] };

    private void StartTutorial(TutorialModel step)
    {
        activeTutorial = step;
        isStepDone = false;
        HasTaught = true;
        Learn(step.Booster);
        if (step.IsFree) GiveHintsBack();
        else hintHold ??= level.Hints.DeActivateHints("Lesson");
    }

    private void NoteBirths()
    {
        if (!HasTutorial) return;
        foreach (var square in level.Board.GetAllSquares.Where(square => square.HasFreePowerBoost)) births.TryAdd(square.Drop!, square.Pos);
    }

    private MyBoardItemSquarePosition? FindBornAt(MyBoardItemSquarePosition pos) => level.Board.GetAllSquares
        .FirstOrDefault(square => square.HasFreePowerBoost && births.TryGetValue(square.Drop!, out var birth) && birth == pos)?.Pos;

    // The event is also raised when the player is only reminded of a booster.
    private void NoticeSelection()
    {
        if (selected == boosters.Selected) return;
        selected = boosters.Selected;
        if (activeTutorial.EndsOnTaking(selected)) OnTutorialComplete();
    }

    // Ends the current step. Any action does so, because a wrong one isn't possible.
    private void OnTutorialComplete()
    {
        isStepDone = true;
        Show(null);
    }

    private void Show(TutorialModel? shown)
    {
        if (Shown == shown) return;
        Shown = shown;
        Changed?.Invoke();
    }

    private void EndTutorials()
    {
        HasTutorial = false;
        level.Controls.Gate = null;
        // The next press must not use up a booster that the lesson made the player select.
        if (!activeTutorial.IsFree) boosters.Deselect();
        OnTutorialComplete();
        GiveHintsBack();
        Ended?.Invoke();
    }

    private void GiveHintsBack()
    {
        if (hintHold is null) return;
        level.Hints.ActivateHints(hintHold);
        hintHold = null;
    }

    private bool HasLearnt(Match3BoosterType type) => Booster.Of(type) is { } booster && learnt?.IsTutorialComplete(booster.Lesson) == true;

    private void Learn(Match3BoosterType type)
    {
        if (Booster.Of(type) is { } booster) learnt?.CompleteTutorial(booster.Lesson);
    }

    private void AddJamCups(CandyLevelData data, int number)
    {
        if (learnt is null || number < JamCupsLevel || learnt.IsTutorialComplete(TutorialDataType.JamCupsTutorial)) return;
        if (number > JamCupsLevel)
        {
            var hasCups = data.squareGroupBlocks.Exists(block => block.SquareGroupBlockType == SquareGroupBlockType.JamCupsBlock);
            if (!hasCups) return;
            tutorials.Add(new() { HasBubbleToPress = true, bubbleTranslationKey = JamCupsText, skipVisible = true });
        }
        learnt.CompleteTutorial(TutorialDataType.JamCupsTutorial);
    }

    // A free step also ends when the player uses a booster, but not one that was chosen before the level.
    private void OnBoardClickAction(Match3BoosterType type)
    {
        if (activeTutorial.IsFree && InLevelBoosters.All.Contains(type)) OnTutorialComplete();
    }
}
