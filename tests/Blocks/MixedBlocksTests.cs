/*
 * Plays random levels full of blocks and obstacles to find mixes that never settle, make a block's
 * goal impossible or play out differently the second time. For each seed, Play draws a 9 by 9
 * board, makes up to 90 random moves with regular checks at rest, then hits every square until the
 * goals are met. It returns a hash of the boards seen at rest, and the test compares two runs of
 * the same seed. Seeds run in parallel, so each run keeps its own dice and board.
 */
using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Blocks;

public class MixedBlocksTests
{
    /// <summary>The blocks with their sizes and goals. A block that serves no goal has a colour as a stand-in.</summary>
    private static readonly (int Width, int Height, string Text, string Goal)[] Blocks =
    [
        (2, 2, """ "MilkBottlesBlock", "itemAmount": 4 """, "MilkBottle 4"),
        (2, 2, """ "HenBlock", "itemAmount": 3 """, "HenBlock 1"),
        (2, 2, """ "StraberryPieBlock", "itemAmount": 2 """, "StraberryPie 1"),
        (2, 2, """ "FlowerSeedBlock", "itemAmount": 3 """, "FlowerSeed 3"),
        (2, 2, """ "IceFreezerBlock", "itemAmount": 4 """, "GreenColor 20"),
        (2, 2, """ "ChocoKulfiBlock", "itemAmount": 4, "durability": 2 """, "ChocoKulfi 4"),
        (2, 2, """ "BigPenguin" """, "RedColor 20"),
        (3, 1, """ "JamCupsBlock", "dropTypes": ["BlueColor", "GreenColor", "YellowColor"] """, "JamCups 3"),
        (1, 2, """ "WhiteYellowCreamMachine", "itemAmount": 3, "secondaryItemsAmount": [2] """, "WhiteCream 3"),
        (2, 1, """ "PurpleChocolateBlock" """, "PurpleChocolate 5"),
        (1, 2, """ "PurpleChocolateBlock" """, "PurpleChocolate 5"),
        (3, 2, """ "CandyCollectorBlock", "targetType": "OrangeColor", "itemAmount": 6 """, "BlueColor 20"),
        (1, 3, """ "WoodCutter", "Direction": "Up" """, "YellowColor 20"),
        (4, 1, """ "BlueCartoon", "Direction": "Left" """, "BlueCartoon 1"),
        (1, 3, """ "PillerBalloon", "Direction": "Up" """, "PurpleColor 20"),
    ];

    private static readonly string[] Obstacles =
        [.. ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum).Select(kind => kind.Name),
            "BackCarpet", "RopeLeft", "RopeUp"];

    [Fact]
    public void Any_mix_of_blocks_comes_to_rest_loses_no_goal_and_is_repeatable() =>
        Parallel.For(0, 100, seed => Assert.Equal(Play((ulong)seed), Play((ulong)seed)));

    private static string Play(ulong seed)
    {
        // The layout and the moves all draw from these dice in turn, so adding or removing a draw
        // changes everything that follows for a seed.
        var chance = new Dice(seed);
        var rows = Enumerable.Range(0, 9).Select(_ => new string('.', 9).ToCharArray()).ToArray();
        var blocks = new List<string>();
        var goals = new HashSet<string>();

        // Blocks that would lie on another one, or share its goal, are left out.
        foreach (var letter in "CDEFG")
        {
            var (width, height, text, goal) = chance.Pick(Blocks);
            var left = chance.Next(10 - width);
            // Starting at 1 keeps blocks out of the top row. A block of height 3 starts at 6 at
            // the latest and so ends in the last row, 8.
            var top = chance.Next(1, 10 - height);
            var squares = (from y in Enumerable.Range(top, height) from x in Enumerable.Range(left, width) select (x, y)).ToList();
            // The overlap is tested first, so that a block without room doesn't claim its goal.
            // Goals must differ because BlockBoard makes them the keys of a dictionary. The first
            // block always finds room, so there is at least one goal.
            if (squares.Exists(square => rows[square.y][square.x] != '.') || !goals.Add(goal)) continue;
            foreach (var (x, y) in squares) rows[y][x] = letter;
            blocks.Add($$""" "{{letter}}": { "SquareGroupBlockType": {{text}} } """);
        }

        // Obstacles of two random kinds stand on one free square in eight.
        foreach (var row in rows)
            for (var x = 0; x < row.Length; x++)
                if (row[x] == '.' && chance.Next(8) == 0) row[x] = chance.Next(2) == 0 ? 'x' : 'z';
        var legend = $""" "x": "{chance.Pick(Obstacles)}", "z": "{chance.Pick(Obstacles)}" """;
        var board = new BlockBoard(
            string.Join('|', rows.Select(row => new string(row))), string.Join(',', blocks), string.Join(", ", goals), legend, seed);
        // Unlike a designer's level, a random one may begin with a match.
        board.Level.Matches.CheckAll();

        // HashCode is seeded anew in each process, so the result can be compared within one test
        // run but not stored as an expected value.
        var story = new HashCode();
        for (var move = 0; move < 90 && !board.Play.Goals.AreAllTargetsItemComplete; move++)
        {
            // A third of the moves are hits. The others try a double click, then a swap if that is
            // refused; a refused swap is simply a wasted move.
            var pos = new MyBoardItemSquarePosition(chance.Next(9), chance.Next(9));
            // Blocks count an effect only once, so each hit gets an id of its own.
            if (chance.Next(3) == 0) board.Hit(pos.SquareCol, pos.SquareRow, id: 1000 + move);
            else if (!board.Level.Controls.OnDoubleClick(pos)) board.Level.Controls.OnSwap(pos, chance.Pick(FourNeighbours));
            board.Wait(chance.Next() * 0.5);
            // Only every fourth move waits for rest, so the moves between can overlap effects that
            // are still running.
            if (move % 4 != 0) continue;
            TestBoard.AssertAtRest(board.Rest().Level, $"seed {seed}, move {move}");
            story.Add(board.Level.Board.Fingerprint());
        }

        // Hits release everything that the remaining blocks hold, so that every goal served by blocks is met in the end.
        for (var round = 0; round < 60 && !board.Play.Goals.AreAllTargetsItemComplete; round++)
        {
            // One id for the whole round makes it a single blast, so a block of four squares isn't
            // hit four times. Ids from 2000 can't clash with those of the moves, which end at
            // 1089. The wait after each round outlasts the 1.25 seconds in which a cream machine
            // ignores another hit.
            foreach (var square in board.Level.Board) board.Hit(square.Pos.SquareCol, square.Pos.SquareRow, id: 2000 + round);
            board.Rest().Wait(1.3);
        }
        Assert.All(board.Play.Goals.Targets, goal =>
            Assert.True(goal.IsMet || IsColour(goal.Type), $"seed {seed}: {goal.Left} {goal.Type} can't be had"));
        return $"seed {seed}: {story.ToHashCode()}";

        // Relies on the order of the enum: a block's goal placed before RedColor would be excused
        // too.
        static bool IsColour(Match3TargetItemEnum goal) => goal <= Match3TargetItemEnum.RedColor;
    }
}
