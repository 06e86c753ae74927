using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Adds, moves and removes the content of a square as one thing. The board changes at once, and the animation follows.</summary>
public sealed class DropCandyItemContainerController(Level level)
{
    /// <summary>Returns the container of a square, and creates one if the square is empty.</summary>
    public DropCandyItemContainerModel CreateContainerItemModel(MyBoardItemSquareModel square) =>
        square.Container ??= new(level.GetNewId());

    /// <summary>Empties a square and updates the counts.</summary>
    public void RemoveContainerAt(MyBoardItemSquareModel square)
    {
        if (square.Container is not { } container) return;
        if (container.DropItemModel is { } drop) level.Limits.Drops.DeleteFromCounter(drop.Type);
        foreach (var obstacle in container.ObstaclesItemModel) level.Limits.Obstacles.DeleteFromCounter(obstacle.Kind.Family);
        square.Container = null;
    }

    /// <summary>Removes the drop of a square that has one. Obstacles on the square stay.</summary>
    public void RemoveDropAt(MyBoardItemSquareModel square)
    {
        if (square is { HasObstacleItem: true, Container: { DropItemModel: { } drop } container })
        {
            level.Limits.Drops.DeleteFromCounter(drop.Type);
            container.DropItemModel = null;
        }
        else RemoveContainerAt(square);
    }

    /// <summary>Swaps the content of two neighbours. One of them may be empty.</summary>
    public void Swap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete) =>
        Swap(from, to, State.SwapPrimary, onComplete);

    /// <summary>Reverses a swap.</summary>
    public void UndoSwap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete)
    {
        var hold = level.Board.LockSquares([from.Pos, to.Pos], "UndoSwap");
        Swap(to, from, State.SwapBack, () =>
        {
            hold.Dispose();
            onComplete();
        });
    }

    /// <summary>Moves the picture of a special sweet onto another one. On the board both stay where they are.</summary>
    public void SwapCombo(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete)
    {
        var hold = level.Board.LockSquares([from.Pos, to.Pos], "Swap");
        level.Play(from.Container!, State.SwapOnto, (to.Pos - from.Pos).Angle).AtEnd(() =>
        {
            hold.Dispose();
            onComplete();
        });
    }

    /// <summary>Moves an item towards something that it can't be swapped with, and back.</summary>
    public void SwapUnavailable(MyBoardItemSquareModel from, MyBoardItemSquarePosition direction, Action onComplete)
    {
        var hold = from.Locks.Take("SwapUnavailable");
        level.Play(from.Container!, State.SwapUnavailable, direction.Angle).AtEnd(() =>
        {
            hold.Release();
            onComplete();
        });
    }

    private void Swap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, string primaryState, Action onComplete)
    {
        var direction = (to.Pos - from.Pos).Angle;
        (from.Container, to.Container) = (to.Container, from.Container);
        var runningClips = 0;
        if (to.Container is { } primary) Animate(primary, primaryState);
        if (from.Container is { } secondary) Animate(secondary, State.SwapSecondary);
        // When a swap is undone, both items may already be destroyed.
        if (runningClips == 0) onComplete();

        void Animate(DropCandyItemContainerModel container, string state)
        {
            runningClips++;
            container.Motion = null;
            level.Play(container, state, direction).AtEnd(() =>
            {
                runningClips--;
                if (runningClips == 0) onComplete();
            });
        }
    }
}
