/*
 * Counts the kinds to show, makes a board with just enough rows for them, and fills it through the
 * level's own creators of drops and obstacles. NextSquare hands out the squares one by one, so
 * sweets come first and obstacles follow without a gap. Ropes are set on the finished board before
 * the view is made.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens.Scenes;

/// <summary>Every sweet and every layer of every obstacle side by side, to compare them.</summary>
public sealed class KindsScene : SmallScene
{
    private const int Columns = 10;

    protected override void Build()
    {
        var drops = Enum.GetValues<DropItemType>().Where(DropKinds.Exists).ToList();
        var obstacles = ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum).ToList();
        // Rounds up, so that a last row that is only partly filled still counts: 23 kinds give (23
        // + 9) / 10 = 3 rows.
        var rows = (drops.Count + obstacles.Count + Columns - 1) / Columns;
        var clock = Stage.Clocks.Game;
        // Squares are listed row by row: index 13 is column 3 of row 1.
        var squares = Enumerable.Range(0, rows * Columns)
            .Select(i => new MyBoardItemSquareModel(new(i % Columns, i / Columns), clock) { Type = SquareEnum.Base });
        var board = new MyBoardManager(Columns, rows, squares, [], clock);
        // Nobody plays this level, so one goal, a die with a fixed seed and an empty clip library
        // are enough to make it.
        var level = new Level(board, new([(DropItemType.RedColor, 1)]), clock, new Dice(1), new ClipLibrary([], Log.Silent), Log.Silent);

        var next = 0;
        foreach (var drop in drops) level.Drops.CreateDropCandy(NextSquare(), drop, isStable: true);
        foreach (var obstacle in obstacles)
        {
            // Taken once for each obstacle, because every call moves on, and a sweet below must
            // share the obstacle's square.
            var square = NextSquare();
            // These obstacles lie over a sweet.
            if (obstacle.AllowSame) level.Drops.CreateDropCandy(square, DropItemType.RedColor, isStable: true);
            level.Obstacles.CreateObstacleItemModel(square, obstacle.Type);
        }

        // Row 0 is the last that NextSquare fills, so these ropes lie on the end of the obstacles.
        board[1, 0].Ropes = Sides.Up | Sides.Left;
        board[3, 0].Ropes = Sides.Right | Sides.Down;
        board[6, 0].BreakableRopes = Sides.Up | Sides.Left;
        board[8, 0].BreakableRopes = Sides.Right;
        Add(new BoardView(level, Stage, new BurstLibrary("{}", Log.Silent), new(1060, 1860)), 540, 960);

        MyBoardItemSquareModel NextSquare()
        {
            // Fills from the highest row index down: with 4 rows, the first kind gets [0, 3] and
            // the thirteenth (next = 12) gets [2, 2]. The rounded-up row count keeps the row index
            // from falling below 0.
            var square = board[next % Columns, rows - 1 - next / Columns];
            next++;
            return square;
        }
    }
}
