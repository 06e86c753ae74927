using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>A sunflower gives one flower a hit for as long as somebody needs them, and stays.</summary>
public sealed class SunFlowerObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    public override bool TakesDamage(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit) =>
        Level.Goals.CanAdd(obstacle.Kind.FamilyGoal);

    // The flower is promised with the hit: no swap is spent on what the head is still bowing to give.
    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        base.AnimateDecrease(square, old, next);
        Level.Goals.CreateTween(square.Pos, old.Kind.FamilyGoal, delay: old.Playing!.Clip.TimeOf(Mark.Release));
    }
}
