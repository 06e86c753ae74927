/*
 * Paints the pieces that are no longer hidden, then the ice square by square, so that ice still
 * present lies over them.
 */
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ice on the ground, with what lies in it.</summary>
internal sealed class BoardLowLayer(Level level, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        // The ice is looked up through the hidden pieces, so a level without them paints nothing
        // here.
        if (level.HiddenPieces is not { } hidden) return;
        foreach (var piece in hidden.ChocoKulfis)
            if (!hidden.IsHidden(piece)) brush.Draw(painter, piece, default);
        foreach (var square in level.Board.AllSquares)
            if (hidden.GetIceObstacle(square.Pos) is { } ice) brush.Draw(painter, ice, Stance.At(square.Pos.SquareCol, square.Pos.SquareRow));
    }
}
