/*
 * Draws a link picture on the edge between two neighbouring squares whose obstacles share a
 * family, taking the picture from the lower or left one.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>The links between neighbouring obstacles of the same family.</summary>
internal sealed class RibbonBorderView(Level level, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var square in level.Board.GetAllSquares)
        {
            if (square.PriorObstacle is not { Kind: { Link: { } link } kind }) continue;
            var x = square.Pos.SquareCol;
            var y = square.Pos.SquareRow;
            // Looking only up and right meets each pair once: (2, 3) and (2, 4) are linked at (2,
            // 3.5), while (2, 3) is painted.
            if (IsTied(square.Pos + Up, kind)) brush.Draw(painter, brush.Pictures[link], Stance.At(x, y + 0.5));
            if (IsTied(square.Pos + Right, kind)) brush.Draw(painter, brush.Pictures[link], Stance.At(x + 0.5, y) with { Turn = 90 });
        }
    }

    private bool IsTied(MyBoardItemSquarePosition pos, ObstacleKind kind) => level.Board[pos].PriorObstacle?.Kind.Family == kind.Family;
}
