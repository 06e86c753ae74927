using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>A hit cracks an egg. Once every egg of the area is cracked, all chicks fly off and free their squares.</summary>
public sealed class ChickenEggFlyObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    private const double WaitingTimeBeforeFlyLimit = 0.3;
    private const string LockSquareLabel = "EggObstacle_ChickenEggFly";
    private const string FlyAnimName = "EggChick_Fly_";

    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        base.AnimateDecrease(square, old, next);
        FlyAllChicken();
    }

    /// <summary>Lets the chicks fly off if every egg of the area is cracked. An area may begin with all of them cracked.</summary>
    public void FlyAllChicken()
    {
        // Eggs under other obstacles count too.
        var nests = new List<(MyBoardItemSquareModel Square, BoardCandyObstacleItemModel Egg)>();
        foreach (var square in Level.Board)
            foreach (var obstacle in square.Container?.ObstaclesItemModel ?? [])
                if (obstacle.Kind.Family == ObstacleItemType.ChickenFlyBird1) nests.Add((square, obstacle));

        var areAllCracked = nests.TrueForAll(nest => nest.Egg.Type == ObstacleItemType.ChickenFlyBird2);
        if (!areAllCracked) return;
        foreach (var (square, egg) in nests) FlyOff(square, egg);
    }

    // The egg's number chooses the clip. Rolling the dice for it would change which sweets fall later.
    protected override string LastState(BoardCandyObstacleItemModel obstacle) => $"{FlyAnimName}{1 + obstacle.Guid % 2}";

    private void FlyOff(MyBoardItemSquareModel square, BoardCandyObstacleItemModel egg)
    {
        var hold = square.Locks.Take(LockSquareLabel);
        var running = Level.Running.AsignAnimation(LockSquareLabel);
        Level.Clock.After(Level.Dice.Between(0, WaitingTimeBeforeFlyLimit), () =>
        {
            hold.Release();
            Level.Obstacles.RemoveObstacle(square, egg);
            running.Release();
        }, Level.Life);
    }
}
