using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>What the player does on the board: select, swap, fire. The same door serves lessons and robots.</summary>
public sealed class Match3UserControls(Level level)
{
    /// <summary>How long a selected square stays selected.</summary>
    private const double Timeout = 5;

    /// <summary>From the end of a rainbow effect to the special sweet that its swap had earned besides.</summary>
    private const double EarnedSweetDelay = 0.275;

    /// <summary>The square that waits for a neighbour to be swapped with, for as long as the same sweet lies there.</summary>
    public MyBoardItemSquarePosition? SelectedPos =>
        selected is var (pos, container) && board[pos].Container == container ? pos : null;

    public double SelectedAt { get; private set; }

    /// <summary>Swipes in a row that were refused or swapped back. Many of them are the sign of a board that is stuck.</summary>
    public int WrongSwipCount { get; set; }

    /// <summary>What was wrong with the last of them.</summary>
    public GameStuckReasons StuckReason { get; private set; }

    /// <summary>The booster in the player's hand. While there is one, presses go to it.</summary>
    public IBoardTool? Tool { get; set; }

    /// <summary>A lesson that allows only what it shows.</summary>
    public IPlayerGate? Gate { get; set; }

    /// <summary>Something is swapped whose square may have a carpet: it spreads from the first square to the second.</summary>
    public event Action<MyBoardItemSquarePosition, MyBoardItemSquarePosition>? CarpetCarried;

    private readonly MyBoardManager board = level.Board;
    private (MyBoardItemSquarePosition Pos, DropCandyItemContainerModel Container)? selected;
    private Moment? selectedTimeoutIE;
    private bool isSwapUndo;

    private bool CanAct =>
        level.State == BoardStateEnum.Unlocked && level.Moves.GetRemainingMoves > 0 && Tool is null
        && !level.Goals.AreTargetsCompleteWithIntCommitPairs;

    /// <summary>Selects a square, or asks for a swap with the selected one beside it. True when it asked for a swap.</summary>
    public bool OnClick(MyBoardItemSquarePosition pos)
    {
        if (!CanAct || !board.ValidatePosition(pos)) return false;
        if (SelectedPos is { } first && first.IsBeside(pos))
        {
            TerminateSelection();
            OnSwap(first, pos - first);
            return true;
        }
        // The second press of a double one meets the empty square of what the first has fired.
        if (Gate?.IsClickActionAllowed(pos) != false && board[pos] is { IsSwapableItem: true, Container: { } container })
            ShowSelectionIndicator(pos, container);
        return false;
    }

    /// <summary>Fires the special sweet of a square, for a move. False when there is none to fire.</summary>
    public bool OnDoubleClick(MyBoardItemSquarePosition pos)
    {
        if (!CanAct || !board.ValidatePosition(pos) || Gate?.IsDoubleClickActionAllowed(pos) == false) return false;
        if (board[pos] is not { IsLocked: false, HasFreePowerBoost: true } || !level.PowerUps.UsePowerBoost(pos)) return false;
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

    /// <summary>Moves a square's content one step. True when something began to move for it.</summary>
    public bool OnSwap(MyBoardItemSquarePosition from, MyBoardItemSquarePosition direction)
    {
        var to = from + direction;
        if (!CanAct) IncreaseWrongSwipeCount(GameStuckReasons.UserInterationStuck);
        if (!CanAct || !board.ValidatePosition(from) || Gate?.IsSwapActionAllowed(from, to) == false) return false;
        var first = board[from];
        var second = board[to];
        if (board.IsRopeBetween(from, to)) return SwapUnavailable(first, direction);
        // On a board at rest nothing drops any more: what is above an empty square floats there.
        if (second.IsEmpty && second.IsBase && !level.IsAtRest && level.Gravity.FindTopSquare(to)) return false;
        TerminateSelection();
        if (!first.IsSwapableItem || !second.IsSwapableItem || !board.ValidatePosition(to))
        {
            ResetWrongSwipeCount();
            return first.IsSwapableItem && SwapUnavailable(first, direction);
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
        WrongSwipCount += 1;
        StuckReason = reason;
    }

    // A swipe right after one that was swapped back is not yet a sign that the player gets on.
    private void ResetWrongSwipeCount()
    {
        level.Shuffle.ShuffleCount = 0;
        if (!isSwapUndo) WrongSwipCount = 0;
        isSwapUndo = false;
    }

    private void CreateBackCarpetForSwap(MyBoardItemSquarePosition source, MyBoardItemSquarePosition target) =>
        CarpetCarried?.Invoke(source, target);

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
        var swap = new SwapOutcome(first, second) { Start = level.Clock.Now };
        level.Containers.Swap(first, second, () => Finish(swap));
        swap.LookForMatches(level);
        foreach (var (source, target) in swap.CarpetWays()) CreateBackCarpetForSwap(source, target);
        swap.Holds.Add(board.LockSquares([first.Pos, second.Pos], "Swap"));
    }

    private void Finish(SwapOutcome swap)
    {
        foreach (var hold in swap.Holds) hold.Dispose();
        // Another swap beside this one may have brought what was missing.
        foreach (var end in swap.InOrder)
            if (!end.IsPowerUp) end.MatchResult ??= level.Matches.FindFittedTemplate(end.Square.Pos);
        var isDone = false;
        foreach (var end in swap.InOrder)
        {
            if (!end.Fires) continue;
            // A rainbow that was swapped into the hand of a match takes its colour; the match's special sweet comes afterwards.
            var other = swap.Other(end);
            var earned = end.IsMultiColorBooster ? other.MatchResult : null;
            isDone = level.PowerUps.UsePowerBoost(end.Square.Pos, end.CameFrom, () => OnMultiColorBoosterAnimationEnd(earned));
            if (end.IsMultiColorBooster && isDone && other.MatchResult is not null) other.MatchResult = null;
            else level.Gravity.FindSquareGravity(other.Square);
            break;
        }
        var lost = new List<MyBoardItemSquarePosition>();
        foreach (var end in swap.InOrder)
        {
            if (end.MatchResult is not { } fit) continue;
            if (level.Matches.ApplyMatch(fit)) isDone = true;
            else lost.AddRange(fit.Squares);
        }
        if (isDone) FinishMove(swap.CurrentPos.Square, swap.SwapPos.Square);
        else UndoSwapPos(swap);
        // Something blew up a sweet of this match; the others have waited for nothing.
        foreach (var pos in lost) CatchUp(board[pos], swap.Start);
    }

    private void FinishMove(MyBoardItemSquareModel first, MyBoardItemSquareModel second)
    {
        foreach (var square in (MyBoardItemSquareModel[])[first, second])
            if (!level.Gravity.FindExitPoint(square)) level.Gravity.FindSquareGravity(square);
        level.Moves.TriggerMove();
        level.Events.RaiseBoardSwapAction(first.Pos, second.Pos);
    }

    private void UndoSwapPos(SwapOutcome swap)
    {
        var first = swap.CurrentPos.Square;
        var second = swap.SwapPos.Square;
        isSwapUndo = true;
        IncreaseWrongSwipeCount(GameStuckReasons.WrongSwap);
        level.Containers.UndoSwap(first, second, () =>
        {
            CatchUp(second, swap.Start);
            CatchUp(first, swap.Start);
        });
    }

    /// <summary>For a square that was locked for a swap, and nothing came of it.</summary>
    private void CatchUp(MyBoardItemSquareModel square, double lockedAt)
    {
        if (!level.Matches.CheckLocalMatch(square.Pos)) level.Gravity.CatchUp(square, lockedAt);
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
