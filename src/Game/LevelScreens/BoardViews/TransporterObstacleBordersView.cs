/*
 * Draws one picture for each square that has a belt, a corner or a straight side, turned as the
 * belt says.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The conveyor belts. They never change, because only the pieces on them move.</summary>
internal sealed class TransporterObstacleBordersView(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        // Squares without a belt give null here, and OfType drops those, so the loop body needs no
        // check.
        foreach (var belt in board.GetAllSquares.Select(square => square.Belt).OfType<TransporterObstacleModel>())
        {
            var picture = brush.Pictures[belt.IsCorner ? "obstacles/TransporterCorner" : "obstacles/TransporterSide"];
            brush.Draw(painter, picture, Stance.At(belt.Position.SquareCol, belt.Position.SquareRow) with { Turn = (float)belt.Turn });
        }
    }
}
