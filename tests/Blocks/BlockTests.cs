using Dornapel.Game.Blocks;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using static Dornapel.Game.Board.DropItemType;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using static Dornapel.Game.Board.TriggeredSourceType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.Blocks;

public class BlockTests
{
    /// <summary>The hits that each kind has left after a bomb on two of its squares, a match beside it, and a mallet.</summary>
    [Theory]
    [InlineData("MilkBottlesBlock", 5, 3, 2, 1)]
    [InlineData("HenBlock", 5, 4, 4, 3)]
    [InlineData("StraberryPieBlock", 5, 4, 4, 3)]
    [InlineData("FlowerSeedBlock", 5, 4, 4, 3)]
    [InlineData("BigPenguin", 1, 1, 1, 1)]
    public void Each_block_takes_the_right_damage(string type, int atFirst, int afterBomb, int afterMatch, int afterMallet)
    {
        var board =
            new BlockBoard("......|..MM..|..MM..|......|......", $$""" "M": { "SquareGroupBlockType": "{{type}}", "itemAmount": 5 } """);
        var block = board.Block;
        Assert.Equal(atFirst, block.Durability);
        board.Hit(2, 2, id: 7).Hit(3, 3, id: 7);
        Assert.Equal(afterBomb, block.Durability);
        board.Hit(2, 2, Neighbor, colour: RedColor);
        Assert.Equal(afterMatch, block.Durability);
        board.Hit(2, 2, Mallet);
        Assert.Equal(afterMallet, block.Durability);
        board.Rest();
    }

    [Fact]
    public void A_crate_gives_a_bottle_for_each_matched_sweet_beside_it_and_disappears_when_empty()
    {
        var board = new BlockBoard(
            "bgMMpy|gbMMbg|rroryp|gybpgb", """ "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 3 } """, "MilkBottle 3");
        // Only one of the three matched reds lies beside the crate.
        board.Swap(3, 1, Left).Rest();
        Assert.Equal(2, board.Block.PartsLeft);
        Assert.Equal(1, board[Goal.MilkBottle]);
        board.Hit(2, 2).Hit(3, 3).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(3, board[Goal.MilkBottle]);
        Assert.DoesNotContain(board.Level.Board, square => square.IsEmpty);
    }

    [Fact]
    public void A_match_removes_a_jam_cup_of_its_colour_and_a_blast_removes_any_one()
    {
        var board = new BlockBoard(".....|.JJJ.|.....|.....",
            """ "J": { "SquareGroupBlockType": "JamCupsBlock", "dropTypes": ["BlueColor", "RedColor", "RedColor"] } """, "JamCups 3");
        var cups = (JamCupsBlockModel)board.Block;
        board.Hit(1, 2, Neighbor, colour: GreenColor);
        Assert.Equal([BlueColor, RedColor, RedColor], cups.DropTypes);
        board.Hit(3, 2, Neighbor, colour: Boomerang6); // counts as red
        Assert.Equal([BlueColor, None, RedColor], cups.DropTypes);
        // One blast takes one cup, and another at the same moment takes none.
        board.Hit(1, 2, id: 4).Hit(2, 2, id: 4).Hit(3, 2, id: 5).Rest();
        Assert.Equal(1, cups.Durability);
        Assert.Equal(2, board[Goal.JamCups]);
        board.Hit(1, 2, Mallet).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(3, board[Goal.JamCups]);
    }

    [Fact]
    public void Under_the_last_piece_of_pie_lies_a_rainbow()
    {
        var board = new BlockBoard(
            "......|..MM..|..MM..|......", """ "M": { "SquareGroupBlockType": "StraberryPieBlock", "itemAmount": 1 } """, "StraberryPie 1");
        board.Hit(2, 1).Rest();
        Assert.Equal(1, board[Goal.StraberryPie]);
        Assert.Single(board.Level.Board, square => square.Drop?.Type == MultiColorBooster);
    }

    [Fact]
    public void A_cream_machine_follows_its_pattern_until_its_creams_run_out()
    {
        var board = new BlockBoard("....|.M..|.M..|....", """
            "M": { "SquareGroupBlockType": "WhiteYellowCreamMachine", "itemAmount": 2, "secondaryItemsAmount": [1],
                   "spawnPatternData": { "patternItems": [{ "obstacleItemType": "WhiteCream1" }, { "obstacleItemType": "YellowCream1" },
                       { "obstacleItemType": "YellowCream1" }] } }
            """, "WhiteCream 2, YellowCream 1");
        var machine = (CreamMachineBlockModel)board.Block;
        // The machine ignores the second hit, which comes less than 1.25 seconds after the first.
        board.Hit(1, 1).Wait(1).Hit(1, 1);
        Assert.Equal((Look: "yellow", WhiteLeft: 1, YellowLeft: 1), (machine.Look, machine.WhiteLeft, machine.YellowLeft));
        board.Wait(0.3).Hit(1, 1).Wait(1.3);
        // The pattern goes on with yellow, but none is left.
        Assert.Equal("white", machine.Look);
        board.Hit(1, 1).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(2, board.Count(ObstacleItemType.WhiteCream1));
        Assert.Equal(1, board.Count(ObstacleItemType.YellowCream1));
    }

    [Theory]
    [InlineData(1, 0, 1)]
    [InlineData(2, 1, 0)]
    public void Without_a_free_square_only_the_last_cream_leaves_its_machine_and_counts(int creams, int machinesLeft, int creamsCounted)
    {
        var board = new BlockBoard("###|M##|M##",
            $$""" "M": { "SquareGroupBlockType": "WhiteYellowCreamMachine", "itemAmount": {{creams}} } """,
            "WhiteCream 1", """ "#": "WoodenBox3" """);
        for (var hit = 0; hit < 3; hit++) board.Hit(0, 0).Rest().Wait(1);
        Assert.Equal(machinesLeft, board.Blocks.Count());
        Assert.Equal(creamsCounted, board[Goal.WhiteCream]);
    }

    [Fact]
    public void A_box_of_chocolates_opens_at_one_blast_spills_at_the_next_and_waits_a_limited_time_for_room()
    {
        const string box = """ "C": { "SquareGroupBlockType": "PurpleChocolateBlock" } """;
        var board = new BlockBoard("....|.C..|.C..|....", box, "PurpleChocolate 5");
        board.Hit(1, 1, id: 3).Hit(1, 2, id: 3);
        Assert.Equal("open", board.Block.Look);
        board.Hit(1, 1, id: 4).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(5, board.Count(ObstacleItemType.PurpleChocolate1));
        Assert.Equal(0, board[Goal.PurpleChocolate]);

        // This board has only one sweet that a chocolate can replace. After a while, the other chocolates fly straight to the goal.
        board = new("CC#|_.#|###", box, "PurpleChocolate 5", """ "#": "WoodenBox3", "_": "noSpawn empty" """);
        board.Hit(0, 2, Mallet).Hit(0, 2, Mallet).Rest();
        Assert.Equal(5, board.Count(ObstacleItemType.PurpleChocolate1) + board[Goal.PurpleChocolate]);
    }

    [Fact]
    public void A_collector_fills_with_whatever_counts_for_its_goal()
    {
        var notFilledBy = new List<string>();
        var countedKinds = ObstacleKinds.Everything.Where(kind => kind.Goal != Goal.None);
        foreach (var kind in countedKinds)
        {
            var collector = $$"""
                "C": { "SquareGroupBlockType": "CandyCollectorBlock", "targetType": "{{kind.Goal}}", "itemAmount": 1 }
                """;
            var board = new BlockBoard("CC.|CC.|..K", collector, legend: $""" "K": "{kind.Type}" """);
            // Some obstacles have several layers, and some take hits only after the next move.
            for (var move = 0; move < 3; move++) board.Hit(2, 0, Mallet).Wait(1).Hit(2, 0, Mallet).Wait(1).UseMove().Rest();
            if (board.Blocks.Any()) notFilledBy.Add(kind.Name);
        }
        Assert.Empty(notFilledBy);
    }

    [Fact]
    public void A_saw_pulls_its_log_in_square_by_square()
    {
        var board = new BlockBoard(".....|WWWW.|.....", """ "W": { "SquareGroupBlockType": "WoodCutter", "Direction": "Right" } """);
        board.Hit(1, 1, Neighbor).Rest(); // has no effect
        Assert.Equal(4, board.Block.TemplatePositions.Count);
        board.Hit(2, 1).Rest();
        Assert.Equal([new(0, 1), new(1, 1), new(2, 1)], board.Block.TemplatePositions);
        // Once only the saw is left, it goes too.
        board.Hit(2, 1).Wait(0.1).Hit(0, 1).Rest();
        Assert.Empty(board.Blocks);
        Assert.DoesNotContain(board.Level.Board, square => square.IsEmpty || square.HasObstacleItem);
    }

    [Fact]
    public void A_creature_bites_at_a_match_beside_it_and_then_needs_time_to_chew()
    {
        var board = new BlockBoard("#W#|#W#|#W#|###", """ "W": { "SquareGroupBlockType": "BlueCartoon", "Direction": "Up" } """,
            "BlueCartoon 1", """ "#": "WoodenBox3" """);
        board.Hit(1, 2, Neighbor).Hit(1, 2, Neighbor).Rest();
        Assert.Equal([new(1, 1), new(1, 2)], board.Block.TemplatePositions);
        // Once only its head is left, it goes too.
        board.Hit(1, 1, MultiColorBoosterImpect).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(1, board[Goal.BlueCartoon]);
    }

    [Fact]
    public void Balloons_burst_from_the_top()
    {
        var board = new BlockBoard(".W.|.W.|...", """ "W": { "SquareGroupBlockType": "PillerBalloon", "Direction": "Up" } """);
        var pillar = (PillerBalloonBlockModel)board.Block;
        // All hits aim at the bottom balloon. Once it is almost worn out, they wear down the top one instead, until that bursts.
        // The bottom balloon is listed first.
        int[][] hitsLeftAfterEachRound = [[2, 3], [1, 3], [1, 2], [1, 1], [1]];
        foreach (var hitsLeft in hitsLeftAfterEachRound)
        {
            // The second hit comes too soon to count.
            board.Hit(1, 1).Hit(1, 1).Rest().Wait(0.5);
            Assert.Equal(hitsLeft, pillar.Balloons);
        }
        board.Hit(1, 1).Rest();
        Assert.Empty(board.Blocks);
    }

    [Fact]
    public void A_collector_still_fills_after_its_goal_is_met()
    {
        const string Collector = """
            "C": { "SquareGroupBlockType": "CandyCollectorBlock", "targetType": "RedColor", "itemAmount": 2 }
            """;
        // The goal of 99 blue sweets keeps the level from ending.
        var board = new BlockBoard("CC....|CC....|rrorbg|gybgyb", Collector, "RedColor 1, BlueColor 99");
        // Hits have no effect. Of the three matched reds, one meets the goal, and the collector takes the others.
        board.Hit(0, 2).Hit(0, 3, Mallet).Swap(3, 1, Left).Rest();
        Assert.Equal(1, board[Goal.RedColor]);
        Assert.Empty(board.Blocks);
    }

    [Fact]
    public void A_freezer_grows_colder_with_moves_and_bursts()
    {
        const string freezer = """ "F": { "SquareGroupBlockType": "IceFreezerBlock", "itemAmount": 4 } """;
        const string rows = "......|......|..FF..|..FF..|......|......";
        var board = new BlockBoard(rows, freezer);
        // The hit warms the freezer from 4 to 3, and cancels the effect of the move.
        board.UseMove().Wait(1).Hit(2, 2, DropDestroy).Wait(3);
        Assert.Equal("3", board.Block.Look);
        board.UseMove().UseMove().Wait(3);
        Assert.Equal("5", board.Block.Look);
        board.UseMove().Wait(3).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(12, board.Count(ObstacleItemType.IceObstacleLayer2));

        // If ice cubes are a goal, moves warm the freezer, and hits make it colder.
        board = new(rows, freezer, "IceCubeLayer 12");
        board.UseMove().Wait(3);
        Assert.Equal("3", board.Block.Look);
        board.Hit(2, 2).Hit(2, 2).Hit(2, 2).Rest();
        Assert.Equal(12, board.Count(ObstacleItemType.IceObstacleLayer2));
    }

    [Fact]
    public void A_hit_removes_a_warm_freezer()
    {
        var board = new BlockBoard("....|FF..|FF..|....", """ "F": { "SquareGroupBlockType": "IceFreezerBlock" } """);
        board.Hit(0, 1).Rest();
        Assert.Empty(board.Blocks);
        Assert.Equal(0, board.Count(ObstacleItemType.IceObstacleLayer2));
    }

    [Fact]
    public void Misplaced_blocks_are_reported_with_their_squares()
    {
        // The space in the third row is a hole.
        var broken = Assert.Throws<BrokenLevelException>(() => LevelReader.Read("levels/7.json", """
            {
              "moves": 9, "goals": { "BigPenguin": 1 }, "board": ["MMM..", "MM...", "..... ", ".....", "....N"],
              "blocks": { "M": { "SquareGroupBlockType": "HenBlock" }, "N": { "itemAmount": 3 } },
              "IceFreezerBlockData": [{ "x": 4, "y": 2 }],
              "WoodCutterBlocks": [{ "x": 0, "y": 0, "CutterLength": 3, "Direction": "Right" },
                  { "x": 2, "y": 1, "CutterLength": 2, "Direction": "Down" }],
              "PillerBalloonBlocks": [{ "x": 0, "y": 0, "PillerLength": 99 }],
              "ChocoKulfis": [{ "x": 0, "y": 2, "ChocoKulfiType": "ChocoKulfi2x1H" }]
            }
            """));
        string[] expected =
        [
            "a BigPenguin never leaves",
            "[0,4]: a HenBlock can't lie on the squares with this letter. Fill [0,4] [1,4] [0,3] [1,3]",
            "[0,4]: a HenBlock needs an itemAmount",
            "[4,2]: IceFreezerBlock needs a square at [5,2]",
            "[2,1]: WoodCutter lies over another at [2,0]",
            "PillerBalloon covers no square. A line needs a Direction",
            "[4,0]: the block needs a SquareGroupBlockType",
            "[0,2]: ChocoKulfi2x1H needs a square at [-1,2]",
        ];
        foreach (var part in expected) Assert.Contains(broken.Faults, fault => fault.Contains(part));
    }

    [Fact]
    public void A_faulty_level_that_is_still_played_asks_only_for_goals_that_can_be_met()
    {
        var data = LevelReader.Read("x", """
            { "moves": 9, "goals": { "MilkBottle": 7 }, "board": ["MM..", "MM..", "....", "...."],
                "blocks": { "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 3 } } }
            """);
        // This crate overlaps the other one, so it is left out, and the goal no longer asks for its 4 bottles.
        data.squareGroupBlocks.Add(new() { x = 1, y = 2, SquareGroupBlockType = SquareGroupBlockType.MilkBottlesBlock, itemAmount = 4 });
        using var play = new MyCandyLevelMaster(data, seed: 1, clock: new(), BlockBoard.Clips, Log.Silent);
        Assert.Single(play.Level.Blocks.All);
        Assert.Equal(3, play.Goals.Targets.Single().Amount);
    }
}
