using Dornapel.Game.Board;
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
            if (level.HiddenPieces?.GetIceObstacle(pos) is { } ice and not ObstacleItemType.None)
                brush.Draw(painter, brush.Pictures.Of(ice), Stance.At(pos.SquareCol, pos.SquareRow));
        }
    }
}
