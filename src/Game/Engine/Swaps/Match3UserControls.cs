using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>The player's actions on the board: select, swap, fire. Lessons and robots use the same methods.</summary>
public sealed class Match3UserControls(Level level)
{
    /// <summary>The time in seconds after which a selected square is no longer selected.</summary>
    private const double Timeout = 5;

    /// <summary>The delay in seconds between the end of a rainbow's effect and the special sweet that the same swap earned.</summary>
    private const double EarnedSweetDelay = 0.275;

    /// <summary>
    /// The selected square, which is swapped when a neighbour is pressed. The selection ends when the square's content changes.
    /// </summary>
    public MyBoardItemSquarePosition? SelectedPos =>
        selected is { } selection && board[selection.Pos].Container == selection.Container ? selection.Pos : null;

    public double SelectedAt { get; private set; }

    /// <summary>
    /// The number of swipes in a row that were swapped back, or came while the player couldn't act. Many mean a stuck board.
    /// </summary>
    public int WrongSwipCount { get; set; }

    /// <summary>The reason why the last such swipe failed. See <see cref="WrongSwipCount"/>.</summary>
    public GameStuckReasons StuckReason { get; private set; }

    /// <summary>The selected booster. While there is one, it receives all presses.</summary>
    public IBoardTool? Tool { get; set; }

    public IPlayerGate? Gate { get; set; }

    /// <summary>Raised when a swap may spread carpet, from the first square to the second.</summary>
    public event Action<MyBoardItemSquarePosition, MyBoardItemSquarePosition>? CarpetCarried;

    private readonly MyBoardManager board = level.Board;
    private (MyBoardItemSquarePosition Pos, DropCandyItemContainerModel Container)? selected;
    private Moment? selectedTimeoutIE;
    private bool isSwapUndo;

    private bool CanAct =>
        level.State == BoardStateEnum.Unlocked && level.Moves.GetRemainingMoves > 0 && Tool is null
        && !level.Goals.AreTargetsCompleteWithIntCommitPairs;

    /// <summary>Selects a square, or swaps it with the selected neighbour. Returns true if it asked for a swap.</summary>
    public bool OnClick(MyBoardItemSquarePosition pos)
    {
        if (!CanAct || !board.ValidatePosition(pos)) return false;
        if (SelectedPos is { } first && first.IsBeside(pos))
        {
            TerminateSelection();
            OnSwap(first, pos - first);
            return true;
        }
        // The square is empty if the first press of a double click has fired its special sweet.
        if ((Gate?.IsClickActionAllowed(pos) ?? true) && board[pos] is { IsSwapableItem: true, Container: { } container })
            ShowSelectionIndicator(pos, container);
        return false;
    }

    /// <summary>Fires the special sweet of a square, which costs a move. Returns false if there is none to fire.</summary>
    public bool OnDoubleClick(MyBoardItemSquarePosition pos)
    {
        if (!CanAct || !board.ValidatePosition(pos) || Gate?.IsDoubleClickActionAllowed(pos) == false) return false;
        if (board[pos] is not { IsLocked: false, HasFreePowerBoost: true }) return false;
        var hasFired = level.PowerUps.UsePowerBoost(pos);
        if (!hasFired) return false;

        TerminateSelection();
        level.Moves.TriggerMove();
        level.Hints.Reset();
        level.Events.RaiseBoardDoubleClickAction(pos);
        return true;
    }

    public void TerminateSelection()
    {
        selected = null;
        StopSelectedTimeout();
    }

    /// <summary>Moves the content of a square by one step. Returns true if anything started to move.</summary>
    public bool OnSwap(MyBoardItemSquarePosition from, MyBoardItemSquarePosition direction)
    {
        var to = from + direction;
        if (!CanAct)
        {
            IncreaseWrongSwipeCount(GameStuckReasons.UserInterationStuck);
            return false;
        }
        if (!board.ValidatePosition(from) || Gate?.IsSwapActionAllowed(from, to) == false) return false;

        var first = board[from];
        var second = board[to];
        if (board.IsRopeBetween(from, to)) return SwapUnavailable(first, direction);
        // On a board at rest, an item above an empty square floats and won't fall.
        var willBeFilled = second.IsEmpty && second.IsBase && !level.IsAtRest && level.Gravity.FindTopSquare(to);
        if (willBeFilled) return false;

        TerminateSelection();
        if (!first.IsSwapableItem || !second.IsSwapableItem || !board.ValidatePosition(to))
        {
            ResetWrongSwipeCount();
            if (!first.IsSwapableItem) return false;
            return SwapUnavailable(first, direction);
        }
        if (first.IsEmpty || first.IsLocked || second.IsLocked || !first.IsStable || !second.IsStable) return false;
        if (first.HasFreePowerBoost && second.HasFreePowerBoost) SwapCombo(first, second);
        else Swap(first, second);
        return true;
    }

    private void ShowSelectionIndicator(MyBoardItemSquarePosition pos, DropCandyItemContainerModel container)
    {
        StopSelectedTimeout();
        selected = (pos, container);
        SelectedAt = level.Clock.Now;
        selectedTimeoutIE = level.Clock.After(Timeout, TerminateSelection, level.Life);
    }

    private void StopSelectedTimeout() => selectedTimeoutIE?.Cancel();

    private void IncreaseWrongSwipeCount(GameStuckReasons reason)
    {
        WrongSwipCount++;
        StuckReason = reason;
    }

    // The first swipe after an undone swap keeps the count, because it may be undone too.
    private void ResetWrongSwipeCount()
    {
        level.Shuffle.ShuffleCount = 0;
        if (!isSwapUndo) WrongSwipCount = 0;
        isSwapUndo = false;
    }

    private void CreateBackCarpetForSwap(MyBoardItemSquarePosition source, MyBoardItemSquarePosition target) =>
        CarpetCarried?.Invoke(source, target);

    /// <summary>Shows the player that a swap is impossible. Returns false if the item can't move at all now.</summary>
    private bool SwapUnavailable(MyBoardItemSquareModel square, MyBoardItemSquarePosition direction)
    {
        if (square is not { IsLocked: false, Container.Stable: true }) return false;
        var start = level.Clock.Now;
        level.Containers.SwapUnavailable(square, direction, () => CatchUp(square, start));
        return true;
    }

    private void SwapCombo(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
    {
        CreateBackCarpetForSwap(first.Pos, second.Pos);
        if (first.Drop!.Type == DropItemType.MultiColorBooster && second.Drop!.Type == DropItemType.MultiColorBooster)
        {
            CreateBackCarpetForSwap(second.Pos, first.Pos);
            Fire();
            return;
        }
        var input = level.LockUserInterActionActions("Swap");
        level.Containers.SwapCombo(first, second, () =>
        {
            input.Release();
            Fire();
        });

        void Fire()
        {
            level.Hints.Reset();
            level.PowerUps.UseCombo(first.Pos, second.Pos);
            FinishMove(first, second);
        }
    }

    private void Swap(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
    {
        level.Hints.Reset();
        ResetWrongSwipeCount();
        var swap = new SwapOutcome(first, second) { StartTime = level.Clock.Now };
        level.Containers.Swap(first, second, () => Finish(swap));
        swap.LookForMatches(level);
        foreach (var (source, target) in swap.CarpetWays()) CreateBackCarpetForSwap(source, target);
        swap.Holds.Add(board.LockSquares([first.Pos, second.Pos], "Swap"));
    }

    private void Finish(SwapOutcome swap)
    {
        foreach (var hold in swap.Holds) hold.Dispose();
        // Another swap next to this one may have completed a match in the meantime.
        foreach (var swapped in swap.InOrder)
            if (!swapped.IsPowerUp) swapped.MatchResult ??= level.Matches.FindFittedTemplate(swapped.Square.Pos);

        var hasEffect = false;
        if (swap.InOrder.FirstOrDefault(swapped => swapped.Fires) is { } special) hasEffect = Fire(swap, special);

        var squaresToCheck = new List<MyBoardItemSquarePosition>();
        foreach (var swapped in swap.InOrder)
        {
            if (swapped.MatchResult is not { } fit) continue;
            var isApplied = level.Matches.ApplyMatch(fit);
            if (isApplied) hasEffect = true;
            // A sweet of this match was destroyed in the meantime, so the others have to be checked again.
            else squaresToCheck.AddRange(fit.Squares);
        }

        if (hasEffect) FinishMove(swap.From.Square, swap.To.Square);
        else UndoSwapPos(swap);
        foreach (var pos in squaresToCheck) CatchUp(board[pos], swap.StartTime);
    }

    /// <summary>Fires a special sweet that was swapped with something else. Returns false if it stayed on the board.</summary>
    private bool Fire(SwapOutcome swap, SwapOutcome.SwappedSquare special)
    {
        // A rainbow destroys the colour that it is swapped with. If the swap would also complete a match, that match isn't applied, but its
        // special sweet appears after the rainbow's effect.
        var other = swap.Other(special);
        var earned = special.IsMultiColorBooster ? other.MatchResult : null;
        var hasFired = level.PowerUps.UsePowerBoost(
            special.Square.Pos, special.PreviousType, () => OnMultiColorBoosterAnimationEnd(earned));
        if (hasFired && earned is not null) other.MatchResult = null;
        else level.Gravity.FindSquareGravity(other.Square);
        return hasFired;
    }

    private void FinishMove(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
    {
        foreach (var square in (MyBoardItemSquareModel[])[first, second])
        {
            var hasLeft = level.Gravity.FindExitPoint(square);
            if (!hasLeft) level.Gravity.FindSquareGravity(square);
        }
        level.Moves.TriggerMove();
        level.Events.RaiseBoardSwapAction(first.Pos, second.Pos);
    }

    private void UndoSwapPos(SwapOutcome swap)
    {
        var first = swap.From.Square;
        var second = swap.To.Square;
        isSwapUndo = true;
        IncreaseWrongSwipeCount(GameStuckReasons.WrongSwap);
        level.Containers.UndoSwap(first, second, () =>
        {
            CatchUp(second, swap.StartTime);
            CatchUp(first, swap.StartTime);
        });
    }

    /// <summary>Checks a square that was locked in vain. It may have missed a match or a fall in the meantime.</summary>
    private void CatchUp(MyBoardItemSquareModel square, double lockedAt)
    {
        var hasMatched = level.Matches.CheckLocalMatch(square.Pos);
        if (!hasMatched) level.Gravity.CatchUp(square, lockedAt);
    }

    private void OnMultiColorBoosterAnimationEnd(MyFittedSwapTemplate? earned)
    {
        if (earned is { ItemTemplate.PowerBoost: not DropItemType.None }) level.Clock.Run(CreatePowerupIE(earned), level.Life);
    }

    private IEnumerable<Wait> CreatePowerupIE(MyFittedSwapTemplate fit)
    {
        var square = board[fit.Square];
        using var hold = square.Locks.Take("MultiColorBoosterCaseSwapCreate");
        using var running = level.Running.AsignAnimation(hold.Owner);
        yield return Wait.Seconds(EarnedSweetDelay);
        level.Drops.CreatePowerBoost(
            square, fit.ItemTemplate.PowerBoost, isFast: true, nearEnd: () => level.Gravity.FindSquareGravity(square));
        foreach (var pos in fit.Squares) level.Events.AnimateSquareView(pos);
    }
}
