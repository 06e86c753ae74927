/*
 * Sets off every special sweet and pair of the table on an 11 by 11 board and compares the whole
 * board with a computed one. Cases combines the table's keys with four places and three fillings,
 * and Fill builds the board for each case. The test then taps a single sweet or swaps a pair, lets
 * the board come to rest and works out the expected letters from the reach functions. Propellers
 * land on known squares because only the boxes on Targets serve the goal.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.PowerUps;

/// <summary>Exactly which squares each special sweet and each pair clears. Nothing falls here, so every empty square was hit.</summary>
public class ReachTests
{
    private const int Size = 11;

    /// <summary>
    /// One propeller is expected at the first target, three at all of them. They lie outside the
    /// near reach of P and PP at each tested place, so a landing can't be mistaken for the blast at
    /// the start.
    /// </summary>
    private static readonly MyBoardItemSquarePosition[] Targets = [new(10, 1), new(1, 10), new(6, 0)];

    /// <summary>Whether a square is hit, by its distance from where the sweet went off.</summary>
    private delegate bool Reach(int dx, int dy);

    /// <summary>
    /// These fields must stay above Table. Static fields are set from top to bottom, so a table
    /// placed higher would store nulls.
    /// </summary>
    private static readonly Reach Row = (_, dy) => dy == 0;
    private static readonly Reach Column = (dx, _) => dx == 0;
    private static readonly Reach Cross = (dx, dy) => dx == 0 || dy == 0;
    private static readonly Reach WideCross = (dx, dy) => Math.Abs(dx) <= 1 || Math.Abs(dy) <= 1;
    private static readonly Reach Plus = (dx, dy) => Math.Abs(dx) + Math.Abs(dy) <= 1;
    private static readonly Reach SmallBlast = Round(1);
    private static readonly Reach Blast = Round(2);
    private static readonly Reach BigBlast = Round(4);
    private static readonly Reach All = (_, _) => true;
    /// <summary>
    /// Entries without propellers name it too, but there it is never called.
    /// </summary>
    private static readonly Reach Point = (dx, dy) => (dx, dy) == (0, 0);

    /// <summary>
    /// The sweets that go off, the squares that they clear, the number of propellers that fly away, and what each clears where it lands.
    /// </summary>
    private static readonly Dictionary<string, (Reach Near, int Flyers, Reach AtTarget)> Table = new()
    {
        ["-"] = (Row, 0, Point),
        ["I"] = (Column, 0, Point),
        ["B"] = (Blast, 0, Point),
        ["P"] = (Plus, 1, Point),
        ["--"] = (Cross, 0, Point),
        ["-I"] = (Cross, 0, Point),
        ["II"] = (Cross, 0, Point),
        ["B-"] = (WideCross, 0, Point),
        ["IB"] = (WideCross, 0, Point),
        ["BB"] = (BigBlast, 0, Point),
        ["PP"] = (SmallBlast, 3, Point),
        ["P-"] = (Plus, 1, Row),
        ["IP"] = (Plus, 1, Column),
        ["PB"] = (Plus, 1, Blast),
        ["BP"] = (Plus, 1, Blast),
        ["**"] = (All, 0, Point),
    };

    public static TheoryData<string, int, int, string> Cases()
    {
        var data = new TheoryData<string, int, int, string>();
        // This gives 16 * 4 * 3 = 192 cases. The places are the middle, a corner, the right edge
        // and the top edge, where part of the reach falls off the board.
        foreach (var specials in Table.Keys)
            foreach (var (column, row) in ((int, int)[])[(5, 5), (0, 0), (10, 9), (4, 10)])
                foreach (var filling in (string[])["sweets", "boxes", "holes"]) data.Add(specials, column, row, filling);
        return data;
    }

    [Theory]
    [MemberData(nameof(Cases))]
    public void Special_sweets_clear_exactly_their_squares(string specials, int column, int row, string filling)
    {
        var centre = new MyBoardItemSquarePosition(column, row);
        // The neighbour is on the left, except in column 0, which has none. The swap moves the
        // first sweet onto the centre, and the table measures from there.
        var from = column > 0 ? centre + Left : centre + Right;
        var (near, flyers, atTarget) = Table[specials];
        var board = Fill(specials, centre, from, filling, flyers);
        var before = board.Rows();

        if (specials.Length == 1) board.Tap(column, row);
        else board.Swap(from.SquareCol, from.SquareRow, centre - from);
        board.Rest();

        var expected = before.Select((line, fromTop) => string.Concat(line.Select((letter, x) =>
        {
            var y = Size - 1 - fromTop;
            var isStruck = near(x - column, y - row)
                || Targets.Take(flyers).Any(target => atTarget(x - target.SquareCol, y - target.SquareRow));
            // A hole stays a hole even within reach.
            return letter != ' ' && isStruck ? '_' : letter;
        })));
        Assert.Equal(string.Join('\n', expected), string.Join('\n', board.Rows()));
    }

    /// <summary>
    /// A square whose corners are cut off. Radius 1 keeps all 9 squares, as its corners have the
    /// sum 2. Radius 2 allows a sum of 3, so it loses the four corners and clears 25 - 4 = 21.
    /// </summary>
    private static Reach Round(int radius) => (dx, dy) =>
        Math.Max(Math.Abs(dx), Math.Abs(dy)) <= radius && Math.Abs(dx) + Math.Abs(dy) <= radius + 1;

    private static TestBoard Fill(
        string specials, MyBoardItemSquarePosition centre, MyBoardItemSquarePosition from, string filling, int flyers)
    {
        var chance = new Dice(7);
        // Neighbours in a row are one colour apart and those in a column two, so no three equal
        // sweets lie in line and no match clears further squares.
        var rows = Enumerable.Range(0, Size).Select(row => Enumerable.Range(0, Size).Select(column => filling switch
        {
            "boxes" => '_', // A wooden box is added later.
            "holes" when chance.Next(6) == 0 => ' ',
            _ => "bgypor"[(column + 2 * row) % 6],
        }).ToArray()).ToArray();
        // The boxes and the special sweets are set after the filling, so none of them is lost to a
        // hole.
        foreach (var target in Targets.Take(flyers)) Set(target, '#');
        if (specials.Length > 1) Set(from, specials[0]);
        Set(centre, specials[^1]);
        var board = new TestBoard([.. rows.Select(row => new string(row))], spawns: false);
        // Only the "boxes" filling leaves empty squares, so the other fillings get no wooden
        // boxes.
        foreach (var square in board.Level.Board.GetAllSquares.Where(square => square is { IsBase: true, IsEmpty: true }))
            board.Level.Obstacles.CreateObstacleItemModel(square, ObstacleItemType.WoodenBox1);
        // Only the boxes on the targets serve a goal, so the propellers fly there.
        board.Level.Goals = new OpenGoals(Match3TargetItemEnum.SimpleBox);
        // Otherwise sweets would fall into the cleared squares and the letters would no longer
        // show what was hit.
        board.Level.Gravity.DeActiveGravity("test");
        // A box that has just come takes no hit yet.
        board.Level.Clock.Advance(1);
        return board;

        void Set(MyBoardItemSquarePosition pos, char letter) => rows[Size - 1 - pos.SquareRow][pos.SquareCol] = letter;
    }
}
