using Dornapel.Game.Board;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The icing around the board and its holes.</summary>
internal sealed class MyBoardBorderView(MyBoardManager board, BoardBrush brush) : Node
{
    protected override void Paint(Painter painter) => brush.DrawBorder(painter, "board/Border", board, pos => board[pos].IsBase);
}
