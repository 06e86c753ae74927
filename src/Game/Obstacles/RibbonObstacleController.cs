using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Obstacles;

/// <summary>Neighbouring ribbons are tied together: when one loses its last layer, the others go too, one after another.</summary>
public sealed class RibbonObstacleController(Level level) : BoardCandyObstacleItemController(level)
{
    protected override void Collect(MyBoardItemSquareModel square, BoardCandyObstacleItemModel obstacle)
    {
        foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
        {
            var neighbour = Level.Board[square.Pos + side];
            if (Level.Board.IsActive(neighbour) && neighbour.PriorObstacle?.Kind.Family == obstacle.Kind.Family)
                Level.Obstacles.RemoveObstacle(neighbour);
        }
    }
}
