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

    /// <summary>Lets the chicks go if no egg of the area is whole. A level may place them all cracked.</summary>
    public void FlyAllChicken()
    {
        var nests = Level.Board.Where(square => square.PriorObstacle?.Kind.Family == ObstacleItemType.ChickenFlyBird1).ToList();
        if (nests.TrueForAll(nest => nest.PriorObstacle!.Type == ObstacleItemType.ChickenFlyBird2)) nests.ForEach(FlyOff);
    }

    // Looks alone roll no dice: they would change which sweets fall.
    protected override string LastState(BoardCandyObstacleItemModel obstacle) => $"{FlyAnimName}{1 + obstacle.Guid % 2}";

    private void FlyOff(MyBoardItemSquareModel square)
    {
        var hold = square.Locks.Take(LockSquareLabel);
        var running = Level.Running.AsignAnimation(LockSquareLabel);
        Level.Clock.After(Level.Dice.Between(0, WaitingTimeBeforeFlyLimit), () =>
        {
            hold.Release();
            Level.Obstacles.RemoveObstacle(square);
            running.Release();
        }, Level.Life);
    }
}
