using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>What lies on the ground and comes and goes: carpet, and ice.</summary>
internal sealed class BoardLowLayer(Level level, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var square in level.Board.AllSquares)
        {
            if (!square.IsBase) continue;
            var pos = square.Pos;
            if (level.BackCarpet?.HasBackCarpet(pos) == true) brush.Draw(painter, "obstacles/BackCarpet", pos.SquareCol, pos.SquareRow);
            if (level.HiddenPieces?.GetIceObstacle(pos) is { } ice)
                brush.Draw(painter, ice, Stance.At(pos.SquareCol, pos.SquareRow));
        }
    }
}
