/*
 * Tests how the board is shown and heard, with a BoardView on a TestStage. The play runs on its
 * own clock and the view only follows it, so the first test compares a board that is drawn with a
 * twin that isn't. The others look at pixels of a drawn picture, at the frame pieces chosen for a
 * shape, and at the sounds that the stage reports.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Tests.Blocks;
using Dornapel.Tests.Board;
using Dornapel.Tests.Platform;
using SkiaSharp;

using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.LevelScreens;

public class BoardViewTests
{
    [Fact]
    public void Drawing_does_not_change_the_play()
    {
        string[] rows = ["?????", "??#??", "? ???", "?????", "?????"];
        // Both boards have the same rows and the same seed, so they stay equal as long as nothing
        // else draws on their random numbers. Only this one gets a view.
        var seen = new TestBoard(rows, seed: 5);
        var unseen = new TestBoard(rows, seed: 5);
        using var stage = new TestStage();
        stage.Root.Add(new BoardView(seen.Level, stage.Stage, stage.Bursts, new(1000, 1000)) { Place = new(540, 960) });
        for (var move = 0; move < 12; move++)
        {
            // Spreads the swaps over the board without chance: move 7 swaps the square at column
            // 2, row 1 to the right. Both boards get the same swap.
            foreach (var board in (TestBoard[])[seen, unseen]) board.Swap(move % 5, move * 3 % 5, move % 2 == 0 ? Up : Right);
            // Forty steps of 0.03 seconds cover 1.2 seconds, so the board is also drawn while
            // sweets are moving.
            for (var frame = 0; frame < 40; frame++)
            {
                // Compares around the drawing itself, which shows a change at once and not only in
                // the result of the move.
                var before = seen.Level.Board.Fingerprint();
                if (frame % 8 == 0) stage.Draw().Dispose();
                Assert.Equal(before, seen.Level.Board.Fingerprint());
                foreach (var board in (TestBoard[])[seen, unseen]) board.Level.Clock.Advance(0.03);
            }
            Assert.Equal(unseen.Rest().Rows(), seen.Rest().Rows());
        }
    }

    /// <summary>
    /// At widths such as 558 and 561 the squares don't fall on whole pixels, and that is where gaps
    /// between pictures would show.
    /// </summary>
    [Theory]
    [InlineData(540)]
    [InlineData(558)]
    [InlineData(561)]
    [InlineData(1080)]
    public void Neighbouring_jellies_meet_without_a_seam(int width)
    {
        var board = new TestBoard(["jjjjjjjjj", "jjjjjjjjj"], legend: "j YellowJelly1");
        using var stage = new TestStage();
        stage.Root.Add(new BoardView(board.Level, stage.Stage, stage.Bursts, new(1000, 1000)) { Place = new(540, 960) });
        // The height follows the width at 16 to 9 in whole numbers, so 561 gives 997. The board
        // lies in the middle of the picture, with the border of its two rows at half the height.
        using var image = Snapshot.Take(stage.Stage, width, width * 16 / 9);
        using var pixels = SKBitmap.FromImage(image);
        // Looks along the lower edge of the upper row, below the faces of the jellies.
        for (var x = width / 8; x < width * 7 / 8; x++) Assert.InRange(pixels.GetPixel(x, pixels.Height / 2 - 3).Red, 180, 255);
    }

    // The frame's piece at each corner of the squares, row by row, with its turn in degrees. A dash stands for no piece.
    [Theory]
    [InlineData("g", "Inner90 Inner0 / Inner180 Inner270")]
    [InlineData("g |gg", "Inner90 Inner0 - / Side90 Outer180 Inner0 / Inner180 Side180 Inner270")]
    [InlineData("g | g", "Inner90 Inner0 - / Inner180 Cross90 Inner0 / - Inner180 Inner270")]
    public void Frame_follows_the_edge_of_the_squares(string rows, string frame)
    {
        var board = new TestBoard(rows.Split('|')).Level.Board;
        // A board of n squares has n + 1 corners in a line, numbered from -1 to n - 1. Rows count
        // upwards from the bottom, so they are reversed to read like the picture.
        var pieces = Enumerable.Range(-1, board.Height + 1).Reverse()
            .Select(row => string.Join(' ', Enumerable.Range(-1, board.Width + 1).Select(column => PieceAt(column, row))));
        Assert.Equal(frame, string.Join(" / ", pieces));

        // Squares are looked up by position, including positions beyond the board, which must
        // count as empty for the outer edge to be found.
        string PieceAt(int column, int row) => MyCandySquareBorderView.At(new(column, row), pos => board[pos].IsBase) is { } piece
            ? piece.Piece.Replace("Corner", "") + piece.Turn
            : "-";
    }

    // A machine's window shows no plain sweets.
    [Theory]
    [InlineData("""{ "obstacleItemType": "IceObstacleLayer1" }""", true)]
    [InlineData("""{ "dropItemType": "None", "obstacleItemType": "Tshirt1" }""", true)]
    [InlineData("""{ "dropItemType": "RedColor" }""", false)]
    public void A_machine_is_heard_only_when_it_drops_an_item_that_its_window_shows(string item, bool isHeard)
    {
        using var stage = new TestStage();
        var data = LevelReader.Read("machine", $$"""
            { "moves": 9, "legend": { "M": "spawn" }, "spawners": { "M": { "isGenerator": true, "patternItems": [{{item}}] } },
              "board": [".M..", "....", "....", "...."] }
            """);
        using var play = new MyCandyLevelMaster(data, seed: 1, stage.Clocks.Game, BlockBoard.Clips, Log.Silent);
        stage.Root.Add(new BoardView(play.Level, stage.Stage, stage.Bursts, new(1000, 1000)));
        var heard = new List<string>();
        // Listens before the level is set up, so a sound during the first drop would be heard too.
        stage.Stage.Sounded += heard.Add;
        play.InitMatch3LevelData();
        // Empties the machine's square, so that an item drops into it.
        play.Boosters.UseHammerOn(new(1, 3));
        // Gives the hammer time to clear the square and the machine time to fill it.
        stage.Clocks.Advance(3);
        Assert.Equal(isHeard, heard.Contains("GeneratorAction"));
    }
}
