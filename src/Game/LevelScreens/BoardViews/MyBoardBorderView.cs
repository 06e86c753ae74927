using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The icing round the board and round its holes, a piece on each corner between squares.</summary>
internal sealed class MyBoardBorderView(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter) => brush.DrawBorder(painter, "board/Border", board, pos => board[pos].IsBase);
}
