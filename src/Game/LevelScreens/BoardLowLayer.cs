using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>What lies on the ground: carpet, belts, and ice with what lies in it.</summary>
internal sealed class BoardLowLayer(Level level, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var square in level.Board.AllSquares)
        {
            if (!square.IsBase) continue;
            var pos = square.Pos;
            if (square.BackCarpet is { } carpet) brush.Draw(painter, carpet, Stance.At(pos.SquareCol, pos.SquareRow));
            if (square.Belt is { } belt) Draw(painter, belt);
        }
        if (level.HiddenPieces is { } hidden) Draw(painter, hidden);
    }

    private void Draw(Painter painter, IHiddenPieces hidden)
    {
        foreach (var piece in hidden.ChocoKulfis)
            if (!hidden.IsHidden(piece)) brush.Draw(painter, piece, default);
        foreach (var square in level.Board.AllSquares)
            if (hidden.GetIceObstacle(square.Pos) is { } ice) brush.Draw(painter, ice, Stance.At(square.Pos.SquareCol, square.Pos.SquareRow));
    }

    private void Draw(Painter painter, TransporterObstacleModel belt)
    {
        Put(belt.IsCorner ? "obstacles/TransporterCorner" : "obstacles/TransporterSide", belt.Turn);
        Put("obstacles/TransporterArrow", belt.ArrowTurn);
        if (belt.IsTransporterEnter) Put("board/PortalIn", belt.PortalTurn);
        if (belt.IsTransporterOut) Put("board/PortalOut", belt.PortalTurn);

        void Put(string picture, double turn) =>
            brush.Draw(painter, brush.Pictures[picture], Stance.At(belt.Position.SquareCol, belt.Position.SquareRow) with { Turn = (float)turn });
    }
}
