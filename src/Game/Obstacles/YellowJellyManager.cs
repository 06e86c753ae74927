using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// After each move, one yellow jelly grows over a free neighbouring square, and there is one more to clear. If a jelly is destroyed before
/// the board comes to rest, none of them grows.
/// </summary>
public sealed class YellowJellyManager(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private const ObstacleItemType Jelly = ObstacleItemType.YellowJelly1;

    private Routine? action;

    private bool CanGrow => Level.Limits.Obstacles.GetBoardCount(Jelly) > 0 && !Level.IsOver;

    public void RegisterMove()
    {
        if (!CanGrow) return;
        // The growth for the previous move may still be waiting. Then it happens now.
        if (action is { IsRunning: true })
        {
            PreventAction();
            Act();
        }
        action = Level.WhenAtRest("Yellow jelly", Act);
    }

    protected override void Collect(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        PreventAction();
        base.Collect(square, obstacle);
    }

    /// <summary>Cancels the growth that waits for the board to come to rest.</summary>
    private void PreventAction() => action?.Stop();

    private void Act()
    {
        if (!CanGrow) return;
        var yellowJellyPositions = Level.Board.Where(square => !square.IsLocked && square.PriorObstacle?.Type == Jelly).ToList();
        var neigborLookUpPositions = MyBoardItemSquarePosition.FourNeighbours.ToList();
        Level.Dice.Shuffle(yellowJellyPositions);
        Level.Dice.Shuffle(neigborLookUpPositions);
        foreach (var jelly in yellowJellyPositions)
        {
            foreach (var side in neigborLookUpPositions)
            {
                if (!IsAvailable(jelly.Pos, jelly.Pos + side)) continue;
                CreateYellowJelly(Level.Board[jelly.Pos + side], side);
                return;
            }
        }
    }

    // Jelly never covers cups and other guests, because their goal could no longer be met.
    private bool IsAvailable(MyBoardItemSquarePosition from, MyBoardItemSquarePosition pos) =>
        Level.Board.ValidatePosition(pos) && !Level.Board.IsRopeBetween(from, pos)
        && Level.Board[pos] is { IsBase: true, DisableYellowJellySpread: false, IsLocked: false, Belt: null, HasObstacleItem: false } square
        && square.Drop is not { Kind.LeavesAtExit: true };

    private void CreateYellowJelly(MyBoardItemSquareModel square, MyBoardItemSquarePosition direction)
    {
        var hold = square.Locks.Take("YellowJellyCreation");
        if (square.Drop is { } sweet)
        {
            var isCollected = Level.Goals.CreateTween(square.Pos, sweet.Kind.Goal, look: sweet.Type);
            if (!isCollected)
            {
                Level.Show(sweet, State.Merge);
                Level.KeepShowing(sweet, square.Pos);
            }
            Level.Drops.Discard(square);
        }
        Level.Obstacles.CreateObstacleItemModel(square, Jelly);
        Level.Goals.AddToGoalItem(Match3TargetItemEnum.YellowJelly, 1);
        Level.Play(square.PriorObstacle!, State.Born, direction.Angle).AtEnd(hold.Release);
    }
}
