using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The icing round the board and round its holes, a piece on each corner between squares.</summary>
internal sealed class BoardFrame(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter)
    {
        for (var row = -1; row < board.Height; row++)
            for (var column = -1; column < board.Width; column++)
            {
                if (MyCandySquareBorderView.At(board, new(column, row)) is not { IsInside: false } piece) continue;
                brush.Draw(painter, brush.Pictures[piece.Picture], Stance.At(column + 0.5, row + 0.5) with { Turn = piece.Turn });
            }
    }
}
