using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Obstacles;

public class BackCarpetTests
{
    /// <summary>
    /// The swap brings the upper blue sweet down between the two lower ones. Each of these is free (b), or has a rope (1) or a double
    /// rope (2). The left one lies on carpet, which is marked C.
    /// </summary>
    [Theory]
    [InlineData("b", "b", "CCC..", 2)]
    [InlineData("1", "b", "CCC..", 2)]
    [InlineData("b", "1", "CCC..", 2)]
    [InlineData("2", "b", "C....", 0)]
    [InlineData("b", "2", "CC...", 1)]
    public void A_match_spreads_carpet_but_not_from_or_to_a_double_rope(string left, string right, string carpet, int counted)
    {
        var board = new TestBoard(["pbpgg", $"{left}y{right}gr"], spawns: false,
            legend: "C BackCarpet, 1 CrossRope1 BlueColor, 2 CrossRope2 BlueColor", ground: ["     ", "C    "]);

        board.Swap(1, 1, Down).Rest();

        Assert.Equal(carpet, Carpet(board, 0));
        Assert.Equal(counted, board.Goals[Match3TargetItemEnum.BackCarpet]);
    }

    [Fact]
    public void A_bomb_spreads_carpet_but_not_under_boxes_or_into_holes()
    {
        var board = new TestBoard(["ygbgy", "gb2bg", "pgBgp", "yb gy", "gpygp"], spawns: false, legend: "C BackCarpet, 2 SimpleBox2",
            ground: ["     ", "     ", "  C  ", "     ", "     "]);

        board.Tap(2, 2).Rest();

        Assert.Equal([".CCC.", "CC.CC", "CCCCC", "CC.CC", ".CCC."], Enumerable.Range(0, 5).Reverse().Select(row => Carpet(board, row)));
    }

    [Fact]
    public void The_play_goes_on_to_the_next_area_only_when_carpet_covers_the_current_one()
    {
        var play = new MyCandyLevelMaster(LevelReader.Read("x", """
            {
              "moves": 9, "goals": { "BackCarpet": 9 }, "legend": { "C": "BackCarpet", "f": "SunFlower1" },
              "board": ["....", "....", "....", "Cf.."],
              "multiBoardBase": [{ "index": 1, "endX": 3, "endY": 1 }, { "index": 2, "startY": 2, "endX": 3, "endY": 3 }]
            }
            """), seed: 1, new Clock(), new ClipLibrary([], Log.Silent), Log.Silent);

        Assert.False(play.Goals.AreCurrentBoardAreaTargetsItemComplete);
        foreach (var square in play.Level.Board) play.Level.BackCarpet!.CreateBackCarpetAt(square.Pos);

        Assert.True(play.Goals.AreCurrentBoardAreaTargetsItemComplete);
        // Only the first area is in play. Of its eight squares, one had carpet before, and the sunflower's gets none.
        Assert.Equal(9 - 6, play.Goals.Targets[0].Left);
    }

    private static string Carpet(TestBoard board, int row) =>
        string.Concat(
            Enumerable.Range(0, board.Level.Board.Width).Select(column => board.Level.Board[column, row].BackCarpet is null ? '.' : 'C'));
}
