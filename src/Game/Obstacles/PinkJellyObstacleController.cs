using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>Pink jelly loses a layer when a sweet beside it goes. The last layer frees the pink fruit under it.</summary>
public sealed class PinkJellyObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    /// <summary>The angles that turn a bee's clip, a flight to the upper right, towards all four corners.</summary>
    private static readonly double[] FlightAngles = [90, 0, 180, 270];

    /// <summary>The jellies that have just lost their sixth layer. When they lose the fifth, a bee flies off.</summary>
    private readonly HashSet<BoardCandyObstacleItemModel> beeBuffer = [];
    private int pathIndex;

    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        if (old.Type == ObstacleItemType.PinkJelly6) beeBuffer.Add(next);
        var hold = square.Locks.Take("PinkJellyAnimation");
        base.AnimateDecrease(square, old, next);
        old.Playing!.AtEnd(() =>
        {
            hold.Release();
            Level.Matches.CatchUp(square);
        });
    }

    protected override void Release(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        if (beeBuffer.Remove(obstacle)) CreateBee(square.Pos);
    }

    protected override void Collect(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        if (square.Drop is not { Type: DropItemType.PinkFruit } fruit)
        {
            base.Collect(square, obstacle);
            return;
        }
        Level.Goals.AddToTargetItem(obstacle.Kind.Goal, 1);
        DestroyPinkFruit(square, fruit);
    }

    private void DestroyPinkFruit(MyBoardItemSquareModel square, DropCandyItemModel fruit)
    {
        Level.Drops.RemoveDropCandy(square, State.Destroy, hitsNeighbours: false, nearEnd: () => Level.Gravity.FindSquareGravity(square));
        fruit.Playing!.At(Mark.Release, () => Level.Goals.CreateTween(square.Pos, fruit.Kind.Goal, look: fruit.Type));
    }

    private void CreateBee(MyBoardItemSquarePosition pos)
    {
        var bee = new Effect(Level.GetNewId(), nameof(ObstacleItemType.HoneyBee1), pos.ToVector2());
        var angle = FlightAngles[pathIndex % FlightAngles.Length];
        pathIndex++;
        Level.Add(bee, State.Leave, angle);
    }
}
