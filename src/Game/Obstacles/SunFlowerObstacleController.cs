using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>A sunflower gives a flower for every hit, as long as flowers are needed. It never goes away.</summary>
public sealed class SunFlowerObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    public override bool TakesDamage(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit) =>
        Level.Goals.CanAdd(obstacle.Kind.FamilyGoal);

    // The flower counts from the moment of the hit. Otherwise the player could waste a move on a flower that is no longer needed.
    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        base.AnimateDecrease(square, old, next);
        Level.Goals.CreateTween(square.Pos, old.Kind.FamilyGoal, delay: old.Playing!.Clip.TimeOf(Mark.Release));
    }
}
