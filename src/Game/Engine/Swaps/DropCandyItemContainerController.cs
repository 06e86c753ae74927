using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>
/// What lies on a square as one thing: it is put there, moved to the next square and taken away. The board's books change at once,
/// the picture follows.
/// </summary>
public sealed class DropCandyItemContainerController(Level level)
{
    /// <summary>What a square holds; on an empty one, something new to put things into.</summary>
    public DropCandyItemContainerModel CreateContainerItemModel(MyBoardItemSquareModel square) =>
        square.Container ??= new(level.GetNewId());

    /// <summary>Empties a square and takes what lay there off the counts.</summary>
    public void RemoveContainerAt(MyBoardItemSquareModel square)
    {
        if (square.Container is not { } container) return;
        if (container.DropItemModel is { } drop) level.Limits.Drops.DeleteFromCounter(drop.Type);
        foreach (var obstacle in container.ObstaclesItemModel) level.Limits.Obstacles.DeleteFromCounter(obstacle.Kind.Family);
        square.Container = null;
    }

    /// <summary>The same for the drop alone: obstacles that lie with it stay.</summary>
    public void RemoveDropAt(MyBoardItemSquareModel square)
    {
        if (square is not { HasObstacleItem: true, Container: { DropItemModel: { } drop } container })
        {
            RemoveContainerAt(square);
            return;
        }
        level.Limits.Drops.DeleteFromCounter(drop.Type);
        container.DropItemModel = null;
    }

    /// <summary>Two neighbours change places; one of them may be empty.</summary>
    public void Swap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete) =>
        Swap(from, to, State.SwapPrimary, onComplete);

    /// <summary>What has changed places goes back.</summary>
    public void UndoSwap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete)
    {
        var hold = level.Board.LockSquares([from.Pos, to.Pos], "UndoSwap");
        Swap(to, from, State.SwapBack, () =>
        {
            hold.Dispose();
            onComplete();
        });
    }

    /// <summary>A special sweet moves onto another one. In the books both stay where they are.</summary>
    public void SwapCombo(MyBoardItemSquareModel from, MyBoardItemSquareModel to, Action onComplete)
    {
        var hold = level.Board.LockSquares([from.Pos, to.Pos], "Swap");
        level.Play(from.Container!, State.SwapOnto, (to.Pos - from.Pos).Angle).AtEnd(() =>
        {
            hold.Dispose();
            onComplete();
        });
    }

    /// <summary>Something moves towards what won't move, and back.</summary>
    public void SwapUnavailable(MyBoardItemSquareModel from, MyBoardItemSquarePosition direction, Action onComplete)
    {
        var hold = from.Locks.Take("SwapUnavailable");
        level.Play(from.Container!, State.SwapUnavailable, direction.Angle).AtEnd(() =>
        {
            hold.Release();
            onComplete();
        });
    }

    private void Swap(MyBoardItemSquareModel from, MyBoardItemSquareModel to, string leading, Action onComplete)
    {
        var direction = (to.Pos - from.Pos).Angle;
        (from.Container, to.Container) = (to.Container, from.Container);
        var left = 0;
        if (to.Container is { } primary) Animate(primary, leading);
        if (from.Container is { } secondary) Animate(secondary, State.SwapSecondary);
        // Both may have been blown away while they moved.
        if (left == 0) onComplete();

        void Animate(DropCandyItemContainerModel container, string state)
        {
            left++;
            container.Motion = null;
            level.Play(container, state, direction).AtEnd(() =>
            {
                if (--left == 0) onComplete();
            });
        }
    }
}
