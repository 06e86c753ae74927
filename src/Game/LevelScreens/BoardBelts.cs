using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The conveyor belts, and the mouths of the portals that they run through. They never change: what lies on them moves.</summary>
internal sealed class BoardBelts(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var square in board.AllSquares)
        {
            if (square.Belt is not { } belt) continue;
            Draw(belt.IsCorner ? "obstacles/TransporterCorner" : "obstacles/TransporterSide", belt.Turn);
            Draw("obstacles/TransporterArrow", belt.ArrowTurn);
            if (belt.IsTransporterEnter) Draw("board/PortalIn", belt.PortalTurn);
            if (belt.IsTransporterOut) Draw("board/PortalOut", belt.PortalTurn);

            void Draw(string picture, double turn) =>
                brush.Draw(painter, brush.Pictures[picture], Stance.At(square.Pos.SquareCol, square.Pos.SquareRow) with { Turn = (float)turn });
        }
    }
}
