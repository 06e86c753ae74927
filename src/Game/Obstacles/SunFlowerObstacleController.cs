using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>A sunflower gives one flower a hit for as long as somebody needs them, and stays.</summary>
public sealed class SunFlowerObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    public override bool TakesDamage(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit) =>
        Level.Goals.CanAdd(obstacle.Kind.FamilyGoal);

    protected override void Release(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle) =>
        Level.Goals.CreateTween(square.Pos, obstacle.Kind.FamilyGoal);
}
