/*
 * Paints the still ground of the board in passes over the level's squares: chequered tiles, corner
 * stars, exit markers, then portal ends.
 */
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The ground of the board, which never moves: the tiles, coloured at exits and portals.</summary>
internal sealed class MyBoardSquaresView(Level level, BoardBrush brush) : Node
{
    /// <summary>
    /// Nothing here listens to the level, so whoever changes what Paint reads has to call this.
    /// </summary>
    public void Redraw() => Changed();

    protected override void Paint(Painter painter)
    {
        foreach (var square in level.Board.GetAllSquares)
        {
            if (!square.IsBase) continue;
            // Neighbours differ by one in this sum, which gives the chequered pattern: (2, 3) sums
            // to 5 and gets the alternate tile, (3, 3) sums to 6 and gets the plain one.
            var isOdd = (square.Pos.SquareCol + square.Pos.SquareRow) % 2 != 0;
            Draw(isOdd ? "board/TileAlternate" : "board/Tile", square.Pos.SquareCol, square.Pos.SquareRow);
        }
        // A small star lies wherever four tiles meet.
        foreach (var square in level.Board.GetAllSquares)
        {
            var upperRightCorner = MyCandySquareBorderView.At(square.Pos, pos => level.Board[pos].IsBase);
            if (upperRightCorner is { IsInside: true })
                Draw("board/BorderInside", square.Pos.SquareCol + 0.5, square.Pos.SquareRow + 0.5);
        }
        foreach (var square in level.Board.GetAllSquares)
            if (square.IsExitZone) Draw("board/ExitMarker", square.Pos.SquareCol, square.Pos.SquareRow);
        foreach (var end in MyCandyPortalView.Find(level))
        {
            // The picture shows a way in.
            var turn = end.IsWayIn ? 0 : 180;
            // Both ends use one picture, so the way out is turned half round on top of the turn of
            // its path.
            brush.Draw(painter, brush.Pictures[$"board/PortalTile{end.Colour}"], end.At(beyond: 0).Turned(turn));
        }

        void Draw(string picture, double x, double y) => brush.Draw(painter, picture, x, y);
    }
}
