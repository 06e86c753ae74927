using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The conveyor belts, and the mouths of the portals that they run through. They never change: what lies on them moves.</summary>
internal sealed class BoardBelts(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        var belts = board.AllSquares.Select(square => square.Belt).OfType<TransporterObstacleModel>().ToList();
        foreach (var belt in belts)
        {
            var (x, y) = (belt.Position.SquareCol, belt.Position.SquareRow);
            Draw(belt.IsCorner ? "obstacles/TransporterCorner" : "obstacles/TransporterSide", x, y, belt.Turn);
            if (belt.IsTransporterEnter) Draw("board/PortalIn", x, y, belt.PortalTurn);
            if (belt.IsTransporterOut) Draw("board/PortalOut", x, y, belt.PortalTurn);
        }
        // Sweets hide the middles of squares, so arrows stand between them.
        foreach (var belt in belts.Where(belt => !belt.IsTransporterEnter))
        {
            var (from, to) = (belt.Position, belt.Next.Position);
            Draw("obstacles/TransporterArrow", (from.SquareCol + to.SquareCol) / 2.0, (from.SquareRow + to.SquareRow) / 2.0, belt.ArrowTurn);
        }

        void Draw(string picture, double x, double y, double turn) =>
            brush.Draw(painter, brush.Pictures[picture], Stance.At(x, y) with { Turn = (float)turn });
    }
}
