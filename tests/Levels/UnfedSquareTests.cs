/*
 * Checks the search for squares that no falling sweet can reach, on small hand-made boards and
 * against real play. Read turns a string of rows, top row first and separated by slashes, into a
 * level. Positions are [column,row], with row 0 at the bottom. The random test lets a real board
 * fill up and compares the squares that stay empty with the answer of UnfedSquares.Find.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Board;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Levels;

/// <summary>The letters of the boards are explained in <see cref="Read"/> or in docs/levels.md.</summary>
public class UnfedSquareTests
{
    /// <summary>
    /// Sweets also slide in diagonally: with "n.." on top, [0,1] is still fed from [1,2]. With
    /// "nn." both squares above it are dry, so [0,1] is unfed too.
    /// </summary>
    [Theory]
    [InlineData(".../.../...", "")]
    [InlineData(".../   /...", "[0,0] [1,0] [2,0]")]
    [InlineData(".../   /.#.", "[0,0] [2,0]")]
    [InlineData("n../.../...", "[0,2]")]
    [InlineData("nn./.../...", "[0,2] [0,1] [1,2]")]
    [InlineData(".../www/...", "[0,0] [1,0] [2,0]")]
    [InlineData(".../bbb/...", "")]
    [InlineData("..1/   /A..", "[1,0] [2,0]")]
    [InlineData("A ./. ./1 .", "[0,2] [0,1] [0,0]")]
    [InlineData(".../GG./GG./...", "[0,0]")]
    [InlineData(".../GG./GG./ss.", "[0,0] [1,0]")]
    [InlineData(".../   /.>>", "[0,0] [1,0] [2,0]")]
    [InlineData("..>/  >/.>>", "[0,0]")]
    public void Squares_that_nothing_reaches_are_found(string board, string unfed) =>
        Assert.Equal(unfed, string.Join(' ', UnfedSquares.Find(Read(board))));

    /// <summary>
    /// In "AB./.../21." the left column drains through portal 2 into B, and the right one through
    /// portal 1 back into A, so both exits are reported.
    /// </summary>
    [Theory]
    [InlineData("A../.../1..", "[0,2]")]
    [InlineData("AB./.../21.", "[0,2] [1,2]")]
    [InlineData("A../.../.1.", "")]
    [InlineData(".../  ./A../1..", "[0,1]")]
    public void A_portal_that_feeds_itself_is_found(string board, string exits)
    {
        var squares = GoalCheck.FindFaults(Read(board)).Select(fault => fault.Split(':')[0]);
        Assert.Equal(exits, string.Join(' ', squares.Order()));
    }

    [Fact]
    public void On_random_boards_exactly_the_unfed_squares_stay_empty()
    {
        // The fixed seed makes all 300 boards repeatable.
        var dice = new Dice(5);
        var clips = ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);
        for (var i = 0; i < 300; i++)
        {
            var rows = new List<string> { "______" };
            for (var row = 0; row < 6; row++)
            {
                var isGap = row == 3 && i % 2 == 0;
                rows.Add(isGap ? "      " : string.Concat(Enumerable.Range(0, 6).Select(_ => dice.Pick("____   vu".ToCharArray()))));
            }
            var board = string.Join('/', rows);
            var level = Read(board);
            // Spawners are removed before the play is created, so that the play and the search
            // judge the same level.
            foreach (var square in level.squaresItem)
                if (dice.Next(3) == 0) square.spawn = false;

            using var play = new MyCandyLevelMaster(level, (ulong)i, new(), clips, Log.Silent);
            play.InitMatch3LevelData();
            TestBoard.Rest(play.Level);
            var empty = play.Level.Board.GetAllSquares.Where(square => square is { IsBase: true, IsEmpty: true })
                .Select(square => square.Pos);
            // The board text is part of both tuples only so that a failure shows which board
            // caused it.
            Assert.Equal((board, Sorted(empty)), (board, Sorted(UnfedSquares.Find(level))));
        }

        static string Sorted(IEnumerable<Square> squares) =>
            string.Join(' ', squares.OrderBy(at => at.SquareCol).ThenByDescending(at => at.SquareRow));
    }

    /// <summary>
    /// Adds the block definition only for boards that use G, and turns each slash into the break
    /// between two JSON strings.
    /// </summary>
    private static CandyLevelData Read(string board) => LevelReader.Read("x", $$"""
        {
          "moves": 99, "goals": { "Bomb": 99 },
          {{(board.Contains('G') ? """ "blocks": { "G": { "SquareGroupBlockType": "BigPenguin" } }, """ : "")}}
          "legend": {
            "w": "RopeDown", "b": "BreakableRopeDown", "n": "noSpawn", "s": "spawn", "1": "portalIn1",
            "A": "portalOut1", "2": "portalIn2", "B": "portalOut2",
            "v": "empty RopeDown", "u": "empty RopeLeft"
          },
          "board": ["{{board.Replace("/", "\", \"", StringComparison.Ordinal)}}"]
        }
        """);
}
