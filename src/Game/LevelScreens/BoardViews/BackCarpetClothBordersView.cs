/*
 * Paints the carpet of each square that has one, then the rim, which therefore lies over the
 * carpet.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The carpet that spreads over the tiles.</summary>
internal sealed class BackCarpetClothBordersView(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        foreach (var square in board.GetAllSquares)
            if (square.BackCarpet is { } carpet) brush.Draw(painter, carpet, Stance.At(square.Pos.SquareCol, square.Pos.SquareRow));
        // The brush gets a test by position, so the rim follows the squares that have a carpet
        // now.
        brush.DrawBorder(painter, "obstacles/BackCarpetRim", board, pos => board[pos].BackCarpet is not null);
    }
}
