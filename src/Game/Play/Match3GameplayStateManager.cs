using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>
/// Takes a play from the first look at its goals to the last coin. Screens follow <see cref="Step"/>. A screen that needs time takes a hold
/// on <see cref="Waits"/>, and the next step starts when the hold is released.
/// </summary>
public sealed class Match3GameplayStateManager
{
    /// <summary>The delay in seconds from a lesson about a booster to the placing of the chosen boosters.</summary>
    private const double DelayAfterBoosterLesson = 2.5;

    /// <summary>The delay in seconds before the bonus can be skipped.</summary>
    public const double SkipDelay = 0.75;

    /// <summary>With more moves left than this, there are no fireworks.</summary>
    private const int MaxBonusMoves = 499;

    public PlayStep Step { get; private set; }

    public event Action<PlayStep>? StepChanged;

    /// <summary>Raised when only more moves can save the play. A moment later the step is <see cref="PlayStep.OutOfMoves"/>.</summary>
    public event Action? Failing;

    /// <summary>While there is a hold, the next step doesn't start.</summary>
    public Holds Waits { get; }

    /// <summary>
    /// The reward paid at the moment of the win. <see cref="Match3MyTargetItemManager.Coins"/> also counts the coins that arrive later.
    /// </summary>
    public LevelReward? Reward { get; private set; }

    /// <summary>Whether the play is neither won nor lost yet. Leaving it now loses it.</summary>
    public bool IsUndecided => level.State != BoardStateEnum.Complete && Step is not (PlayStep.Lost or PlayStep.Stuck);

    /// <summary>Whether the level has something new to show before it starts.</summary>
    public bool IsShowCandyInfoPanel => play.Data.candyInfoData.IsShowCandyInfo;

    /// <summary>The coins for the win itself. A level without goals has them only if it is a bonus level.</summary>
    private int WinCoins => play.Goals.isTargetItemExist || play.Goals.IsBonusLevel ? 30 : 0;

    private readonly MyCandyLevelMaster play;
    private readonly PlayTerms terms;
    private readonly Level level;
    private readonly LevelBonus bonus;
    private double stepBegan;
    private Routine? myCoroutine;

    internal Match3GameplayStateManager(MyCandyLevelMaster play, PlayTerms terms)
    {
        this.play = play;
        this.terms = terms;
        level = play.Level;
        bonus = new(play, terms.LevelNumber);
        Waits = new(level.Clock);
        play.Goals.AllMet += CompleteLevel;
        play.Moves.RanOut += FailLevel;
        play.Goals.CoinFound += ShowCoins;
        level.Shuffle.GotStuck += EndStuck;
        play.Lesson.Ended += PlaceBoostersAfterLesson;
        play.Moves.FirstMoveMade += LifeUsedForLevelPlay;
        // Without goals, the player sees the coins from the start.
        if (!play.Goals.isTargetItemExist) ShowCoins();
        if (level.Board.IsMultipleBoard) level.Running.Freed += CheckArea;
    }

    /// <summary>
    /// Starts the play with its introduction, unless the player has already left. Robots call
    /// <see cref="MyCandyLevelMaster.InitMatch3LevelData"/> instead.
    /// </summary>
    public void PlayLevel()
    {
        if (IsUndecided) Run(Begin());
    }

    /// <summary>For testers: wins the level as it is.</summary>
    public void DebugEnd() => CompleteLevel();

    /// <summary>For testers: uses up all moves.</summary>
    public void DebugFail()
    {
        if (level.State != BoardStateEnum.Complete) play.Moves.SetMoveLimit(0);
        FailLevel();
    }

    /// <summary>Adds moves that were bought or given. A play that was out of moves continues.</summary>
    public void AddMoves(int count, bool canShowDivideAnimation = false)
    {
        if (!IsUndecided) return;
        play.Moves.AddMove(count, canShowDivideAnimation);
        play.Log.SaveExtraMovePurchase();
        if (Step == PlayStep.OutOfMoves) Enter(PlayStep.Playing);
    }

    /// <summary>Called when the player leaves the level. A play that was out of moves counts as lost, any other as quit.</summary>
    public void GiveUp()
    {
        if (!IsUndecided) return;
        var how = level.State == BoardStateEnum.Fail ? LevelResultType.Lose : LevelResultType.Quit;
        terms.Stakes?.GiveUp(how, play.Moves.GetRemainingMoves);
        level.End(BoardStateEnum.Fail);
        myCoroutine?.Stop();
        Enter(PlayStep.Lost);
    }

    public bool CanSkipEnding => terms.LevelNumber >= (terms.Settings?.GetIntConfiguration("SkipEnding.MinLevel", 1) ?? 1);

    /// <summary>Whether the button that skips the fireworks has appeared and can be pressed.</summary>
    public bool IsAllowedToSkipBySideButtons => CanSkipEnding && Step == PlayStep.Bonus && level.Clock.Now >= stepBegan + SkipDelay;

    /// <summary>Skips the celebration of the win and starts the fireworks.</summary>
    public void SkipCompleteAnimation()
    {
        if (CanSkipEnding && Step == PlayStep.GoalsComplete) Run(OnCompleteAnimationFinish());
    }

    /// <summary>Skips the current part of the ending. The rest of the fireworks is paid all the same.</summary>
    public void SkipEnding()
    {
        SkipCompleteAnimation();
        // Fireworks that have only just begun can't be skipped yet.
        if (!IsAllowedToSkipBySideButtons) return;
        PayRemaining();
        myCoroutine?.Stop();
        Enter(PlayStep.Won);
    }

    /// <summary>Called when the player closes the game. The rest of the fireworks is paid all the same.</summary>
    internal void Close()
    {
        if (Step is PlayStep.GoalsMet or PlayStep.GoalsComplete or PlayStep.Bonus) PayRemaining();
    }

    private bool EndsWithFireworks =>
        play.Goals.IsBonusLevel || (terms.LevelNumber > 1 && play.Moves.MovesLeftAndLevelCompleted <= MaxBonusMoves);

    // A lesson needs its board as it is, so the boosters wait until it has ended.
    private void PlaceBoostersAfterLesson()
    {
        if (!BeginsWithBoosters) return;
        // Levels 10 and 16 teach the first two boosters.
        var hasTaughtBooster = terms.LevelNumber is 10 or 16 && play.Lesson.HasTaught;
        play.Boosters.ActivateAtRest(hasTaughtBooster ? DelayAfterBoosterLesson : 0);
    }

    /// <summary>Called at the first move, from which the play counts.</summary>
    private void LifeUsedForLevelPlay()
    {
        terms.Stakes?.CountTry();
        play.Boosters.UseBoosters();
    }

    /// <summary>Pays the coins for the rest of the fireworks.</summary>
    private void PayRemaining()
    {
        if (play.Goals.Coins is null) ShowCoins();
        play.Goals.Coins!.Close(EndsWithFireworks ? bonus.CountRemaining() : 0);
    }

    private IEnumerable<Wait> Begin()
    {
        using var input = level.LockUserInterActionActions("Start");
        play.InitMatch3LevelData();
        var hints = level.Hints.DeActivateHints("Start");
        if (!terms.SkipsIntroduction)
            foreach (var wait in ShowGoalsStartPopupIE()) yield return wait;
        foreach (var wait in CheckBoardIE()) yield return wait;
        input.Release();
        level.Hints.ActivateHints(hints);
        Enter(PlayStep.Playing);
        play.Lesson.StartTutorials();
        CheckArea();
    }

    // Moves on from an area that has nothing to collect. In other areas, each collected item triggers this check.
    private void CheckArea()
    {
        if (level.Board.IsMultipleBoard && Step is (PlayStep.None or PlayStep.Playing)) play.Goals.CheckTargetCompleteTest();
    }

    /// <summary>Puts the boosters that were chosen before the play on the board.</summary>
    private IEnumerable<Wait> CheckBoardIE()
    {
        if (play.Lesson.HasTutorial || !BeginsWithBoosters) yield break;
        Enter(PlayStep.Boosters);
        yield return Wait.Seconds(0.2);
        var hold = Waits.Take("Boosters");
        play.Boosters.ActiveBoosters(onComplete: hold.Release);
        yield return UntilNoWaits();
    }

    private IEnumerable<Wait> ShowGoalsStartPopupIE()
    {
        play.Areas.ShowLast();
        Enter(PlayStep.Goals);
        yield return Wait.Seconds(1.4);
        yield return UntilNoWaits();
        if (level.Board.IsMultipleBoard)
        {
            Enter(PlayStep.Tour);
            foreach (var wait in play.Areas.StartMultipleBoardAnimation()) yield return wait;
        }
        Enter(PlayStep.Offers);
        yield return UntilNoWaits();
        if (IsShowCandyInfoPanel)
        {
            Enter(PlayStep.News);
            yield return UntilNoWaits();
        }
    }

    private void EndStuck()
    {
        if (!IsUndecided) return;
        terms.Stakes?.Refund();
        level.End(BoardStateEnum.Fail);
        myCoroutine?.Stop();
        Enter(PlayStep.Stuck);
    }

    private void CompleteLevel()
    {
        if (!IsUndecided) return;
        End(BoardStateEnum.Complete);
        level.Spawner.SetCheckForAdditionalDropMode();
        play.Moves.MovesLeftAndLevelCompleted = play.Moves.GetRemainingMoves;

        var hasGoals = play.Goals.isTargetItemExist;
        var isBonusLevel = play.Goals.IsBonusLevel;
        var extraCoins = play.Goals.Coins?.ExtraCoinAmount ?? 0;
        var bonusStars = isBonusLevel ? 1 : 0;
        var stars = hasGoals ? play.Data.rewardStar : bonusStars;
        var reward = new LevelReward(stars, WinCoins + extraCoins);
        Reward = reward;
        terms.Stakes?.Win(reward, play.Moves.MovesLeftAndLevelCompleted);
        if (HasScreen) Run(ShowGoalsCompletePopupIE());
    }

    private IEnumerable<Wait> ShowGoalsCompletePopupIE()
    {
        Enter(PlayStep.GoalsMet);
        yield return Wait.Seconds(1);
        yield return UntilAtRest();
        // The goals make way for the coins in this step.
        if (play.Goals.Coins is null) ShowCoins();
        Enter(PlayStep.GoalsComplete);
        if (play.Goals.isTargetItemExist) yield return Wait.Seconds(2.5);
        yield return Wait.Seconds(0.25);
        foreach (var wait in OnCompleteAnimationFinish()) yield return wait;
    }

    private IEnumerable<Wait> OnCompleteAnimationFinish()
    {
        yield return UntilNoWaits();
        if (EndsWithFireworks)
        {
            Enter(PlayStep.Bonus);
            foreach (var wait in bonus.Run()) yield return wait;
            yield return Wait.Until(() => play.Goals.Coins!.ActiveCoinTweenAmount == 0);
            PayRemaining();
        }
        Enter(PlayStep.Won);
    }

    private void FailLevel()
    {
        if (level.IsOver) return;
        End(BoardStateEnum.Fail);
        if (HasScreen) Run(ShowFailPopupIE());
    }

    // While this waits, an item in flight may meet the last goal, or the player may get more moves. Then there is nothing to offer.
    private IEnumerable<Wait> ShowFailPopupIE()
    {
        yield return Wait.Seconds(0.25);
        yield return UntilAtRest();
        if (level.State == BoardStateEnum.Fail) Failing?.Invoke();
        yield return Wait.Seconds(0.5);
        if (level.State == BoardStateEnum.Fail) Enter(PlayStep.OutOfMoves);
    }

    // The player may have selected a booster while the last move was still at work.
    private void End(BoardStateEnum state)
    {
        level.End(state);
        play.Boosters.InLevel.Deselect();
        level.Controls.TerminateSelection();
        level.Hints.ClearData();
    }

    private void ShowCoins()
    {
        var coins = new CoinCounter(WinCoins, play.Goals.isTargetItemExist ? terms.CoinsPerSweet : 1);
        // Coins from before the win are part of the reward.
        coins.Increased += amount =>
        {
            if (Reward is not null) terms.Stakes?.Add(amount);
        };
        play.Goals.SetCoinItemView(coins);
    }

    private bool HasScreen => Step != PlayStep.None;

    private bool BeginsWithBoosters => play.Boosters is { GetBoosterActivationMoveNumber: 0, BringsAny: true };

    private Wait UntilNoWaits() => Wait.Until(() => !Waits.Any);

    private Wait UntilAtRest() => Wait.Until(() => level.IsAtRest, every: 0.25);

    private void Run(IEnumerable<Wait> steps)
    {
        myCoroutine?.Stop();
        myCoroutine = level.Clock.Run(steps, level.Life);
    }

    private void Enter(PlayStep step)
    {
        Step = step;
        stepBegan = level.Clock.Now;
        StepChanged?.Invoke(step);
    }
}
