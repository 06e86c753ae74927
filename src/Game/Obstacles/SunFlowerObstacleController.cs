using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>A sunflower gives a flower for every hit, as long as flowers are needed. It never goes away.</summary>
public sealed class SunFlowerObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    public override bool TakesDamage(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle, Hit hit) =>
        Level.Goals.CanAdd(obstacle.Kind.FamilyGoal);

    public override void AnimateDecrease(MyBoardItemSquareModel square, BoardCandyObstacleItemModel old, BoardCandyObstacleItemModel next)
    {
        base.AnimateDecrease(square, old, next);
        // The goal reserves a place for the flower now, not when it flies. So the player wastes no move on a flower that isn't needed.
        Level.Goals.CreateTween(square.Pos, old.Kind.FamilyGoal, delay: old.Playing!.Clip.TimeOf(Mark.Release));
    }
}
