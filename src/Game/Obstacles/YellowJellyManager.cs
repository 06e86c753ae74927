using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Obstacles;

/// <summary>
/// Once a move one yellow jelly grows over a free square beside it, and is one more to clear. Who destroys a jelly before the
/// board comes to rest keeps them all from growing.
/// </summary>
public sealed class YellowJellyManager(Level level) : BoardCandyObstacleItemController(level), IMoveMechanic
{
    private const ObstacleItemType Jelly = ObstacleItemType.YellowJelly1;

    private Routine? action;

    private bool CanGrow => Level.Limits.Obstacles.GetBoardCount(Jelly) > 0 && !Level.IsOver;

    public void RegisterMove()
    {
        if (!CanGrow) return;
        // Moves may come faster than the board rests; each lets the jelly grow all the same.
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

    // Cups and other guests are never swallowed: their goal could not be met any more.
    private bool IsAvailable(MyBoardItemSquarePosition from, MyBoardItemSquarePosition pos) =>
        Level.Board.ValidatePosition(pos) && !Level.Board.IsRopeBetween(from, pos)
        && Level.Board[pos] is { IsBase: true, DisableYellowJellySpread: false, IsLocked: false, Belt: null, HasObstacleItem: false } square
        && square.Drop is not { Kind.LeavesAtExit: true };

    private void CreateYellowJelly(MyBoardItemSquareModel square, MyBoardItemSquarePosition direction)
    {
        var hold = square.Locks.Take("YellowJellyCreation");
        if (square.Drop is { } sweet)
        {
            if (!Level.Goals.CreateTween(square.Pos, sweet.Kind.Goal, look: sweet.Type))
            {
                Level.Show(sweet, State.Merge);
                Level.Leave(sweet, square.Pos);
            }
            Level.Drops.Discard(square);
        }
        Level.Obstacles.CreateObstacleItemModel(square, Jelly);
        Level.Goals.AddToGoalItem(Match3TargetItemEnum.YellowJelly, 1);
        Level.Play(square.PriorObstacle!, State.Born, direction.Angle).AtEnd(hold.Release);
    }
}
