/*
 * Checks how obstacles react to matches, hits, boosters and moves, and what they pay into the
 * goals. Each test builds a small board from text, acts on it and compares its description, its
 * rows, the goal counts or the clips that started. Rows are written from top to bottom, but
 * positions are (column, row) with row 0 at the bottom. Swap, Hit and UseMove start something,
 * Rest lets the board settle, and the clock is advanced where an obstacle must recover before its
 * next hit. With spawns off, emptied squares stay empty, so the expected text is exact.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Logging;
using Dornapel.Tests.Blocks;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;
using Source = Dornapel.Game.Board.TriggeredSourceType;

namespace Dornapel.Tests.Obstacles;

public class ObstacleTests
{
    /// <summary>
    /// A row with the same text twice expects the match to leave that obstacle as it was. A suffix
    /// such as the B of SimpleBox4B is gone after the first damage.
    /// </summary>
    [Theory]
    [InlineData("SimpleBox2", "SimpleBox1")]
    [InlineData("SimpleBox4B", "SimpleBox3")]
    [InlineData("WoodenBox2", "WoodenBox2")]
    [InlineData("LeafAndTeddy3", "LeafAndTeddy2")]
    [InlineData("HoneyBee2", "HoneyBee2")]
    [InlineData("Akhrot2", "Akhrot2")]
    [InlineData("Ribbon2", "Ribbon1")]
    [InlineData("PinkJelly4 PinkFruit", "PinkJelly3 PinkFruit")]
    [InlineData("CrossRope2 RedColor", "CrossRope2 RedColor")]
    [InlineData("WaterMelon3", "WaterMelon2")]
    [InlineData("WhiteCream2", "WhiteCream1")]
    [InlineData("YellowCream2", "YellowCream1")]
    [InlineData("Tshirt2", "Tshirt2")]
    [InlineData("MoneyBankObstacle", "MoneyBankObstacle")]
    [InlineData("DiamondRing2", "DiamondRing1")]
    [InlineData("JarRedBug3", "JarRedBug2")]
    [InlineData("LetterBoxCandy3", "LetterBoxCandy3")]
    [InlineData("Clock1", "Clock1")]
    public void A_match_damages_only_some_kinds_of_obstacles_beside_it(string before, string after)
    {
        var board = new TestBoard(["1yypy"], spawns: false, legend: $"1 {before}");

        // The swap turns "1yypy" into "1yyyp", so the yellow sweets in columns 1 to 3 match right
        // beside the obstacle in column 0.
        board.Swap(3, 0, Right).Rest();

        Assert.Equal($"{after}, nothing, nothing, nothing, PurpleColor", board.Describe());
    }

    [Theory]
    [InlineData("SimpleBox5", 5, Goal.SimpleBox)]
    [InlineData("WoodenBox4B", 4, Goal.WoodenBox)]
    [InlineData("LeafAndTeddy3", 3, Goal.None)]
    [InlineData("HoneyBee2", 2, Goal.HoneyBee)]
    [InlineData("Akhrot2", 2, Goal.Akhrot)]
    [InlineData("CrossRope2B", 2, Goal.CrossRope)]
    [InlineData("IceObstacleLayer2", 2, Goal.IceCubeLayer)]
    [InlineData("PinkJelly6", 6, Goal.PinkJelly)]
    [InlineData("WaterMelon3", 3, Goal.WaterMelon)]
    [InlineData("WhiteCream2", 2, Goal.WhiteCream)]
    [InlineData("YellowCream2", 2, Goal.YellowCream)]
    [InlineData("Tshirt2", 2, Goal.Tshirt)]
    [InlineData("DiamondRing2", 2, Goal.DiamondRing)]
    [InlineData("JarRedBug4", 4, Goal.JarRedBug)]
    public void An_obstacle_is_gone_after_its_number_of_hits(string obstacle, int hits, Goal goal)
    {
        var board = new TestBoard(["1"], spawns: false, legend: $"1 {obstacle}", goals: [goal]);
        // A walnut counts both of two quick hits. Any other obstacle has to recover from the first one.
        var hitsPerRound = obstacle.StartsWith("Akhrot") ? 2 : 1;
        // SimpleBox5 takes five rounds, in which five of the ten hits count. Akhrot2 takes a
        // single round, because both of its hits count.
        for (var hit = 0; hit < hits; hit += hitsPerRound)
        {
            // Checked before each round, so an obstacle that breaks a round too early fails here
            // and not only at the end.
            Assert.NotEqual("nothing", board.Describe());
            // The second hit comes before any time has passed, which shows that it is ignored
            // unless the obstacle is a walnut. Advancing 0.75 seconds lets the obstacle recover
            // for the next round.
            board.Hit(0, 0).Hit(0, 0).Rest().Level.Clock.Advance(0.75);
        }
        Assert.Equal("nothing", board.Describe());
        var counted = goal switch
        {
            Goal.None => 0,
            // Every hit lets out a ladybug.
            Goal.JarRedBug => hits,
            _ => 1,
        };
        Assert.Equal(counted, board.Goals[goal]);
    }

    [Theory]
    [InlineData("CrossRope2 YellowColor", "CrossRope1 YellowColor")]
    [InlineData("IceObstacleLayer1 YellowColor", "YellowColor")]
    public void A_match_with_a_covered_sweet_removes_one_layer_of_its_cover(string before, string after)
    {
        var board = new TestBoard(["1ypy"], spawns: false, legend: $"1 {before}");
        // The swap makes "1yyp". The covered yellow sweet in column 0 completes the match, but
        // only loses a layer of its cover and stays, while the two others disappear.
        board.Swap(2, 0, Right).Rest();
        Assert.Equal($"{after}, nothing, nothing, PurpleColor", board.Describe());
    }

    /// <summary>
    /// Equal names mean that the mallet has no effect on that kind.
    /// </summary>
    [Theory]
    // The number of a clock rises with each hit.
    [InlineData("Clock1", "Clock2")]
    [InlineData("Clock2", "nothing")]
    [InlineData("WoodenBox1", "nothing")]
    [InlineData("ChestObstacle2", "ChestObstacle2")]
    [InlineData("LetterBoxCandy3", "LetterBoxCandy3")]
    public void A_mallet_breaks_only_some_kinds_of_obstacles(string before, string after) =>
        Assert.Equal(after, new TestBoard(["1"], spawns: false, legend: $"1 {before}").Hit(0, 0, Source.Mallet).Rest().Describe());

    [Fact]
    public void Bees_fly_from_their_jellies_to_the_four_corners_in_turn()
    {
        // Five jellies are one more than there are corners, so the last bee shows that the order
        // starts again.
        var board = new TestBoard(["66666"], spawns: false, legend: "6 PinkJelly6");
        var angles = new List<double>();
        board.Level.Events.ClipStarted += (item, _) =>
        {
            if (item.Name == "HoneyBee1") angles.Add(item.Turn);
        };
        // The second hit on a jelly lets its bee go.
        for (var column = 0; column < 5; column++)
        {
            // The second of waiting keeps the next hit from coming too soon to count.
            board.Hit(column, 0).Level.Clock.Advance(1);
            board.Hit(column, 0).Level.Clock.Advance(1);
        }
        // To the upper left, the upper right, the lower left, the lower right, and the upper left again.
        Assert.Equal([90, 0, 180, 270, 90], angles);
    }

    /// <summary>
    /// In the rows, the part before "|" is the upper row. The rocket is in the lowest row each
    /// time, since the double click below uses row 0.
    /// </summary>
    [Theory]
    [InlineData("1#I", 2, null)] // The rocket is too far away.
    [InlineData("1I#", 1, "HoneyBee1/ShakeLeft")]
    [InlineData("#I1", 1, "HoneyBee1/ShakeRight")]
    [InlineData("1##|-gy", 0, null)] // The rocket starts right below the bee.
    [InlineData("##1|-gy", 0, "HoneyBee1/ShakeRight")]
    [InlineData("1##|gy-", 2, "HoneyBee1/ShakeLeft")]
    public void A_bee_leans_away_from_a_rocket_that_passes(string rows, int rocketColumn, string? clip)
    {
        var board = new TestBoard(rows.Split('|'), spawns: false, legend: "1 HoneyBee1");
        // Stays null if the bee never starts a clip, which is what the rows without a clip expect.
        string? played = null;
        board.Level.Events.ClipStarted += (item, playing) =>
        {
            // Only the first clip is kept, so later clips of the bee don't change the result.
            if (item.Name == "HoneyBee1") played ??= playing.Clip.Name;
        };
        board.Level.Controls.OnDoubleClick(new(rocketColumn, 0));
        board.Rest();
        Assert.Equal(clip, played);
    }

    [Fact]
    public void A_coin_can_be_dragged_but_not_selected()
    {
        var board = new TestBoard(["rr1r"], spawns: false, legend: "1 CoinObstacle");
        var hand = new Game.Engine.CandyBoardItemSwapDetector(board.Level);
        hand.Press(2, 0);
        // The press alone must not select the coin. The drag that follows still has to work
        // without a selection.
        Assert.Null(board.Level.Controls.SelectedPos);
        board.Level.Clock.Advance(0.1);
        // Dragging the coin to column 3 turns "rr1r" into "rrr1", which matches the three red
        // sweets.
        hand.Drag(3, 0);
        // The match also collects the coin beside it.
        Assert.Equal(["____"], board.Rest().Rows());
    }

    [Fact]
    public void A_press_on_a_walnut_leaves_the_sweet_beside_it_selected()
    {
        var board = new TestBoard(["r1"], spawns: false, legend: "1 Akhrot1");
        var hand = new Game.Engine.CandyBoardItemSwapDetector(board.Level);
        var sweet = new MyBoardItemSquarePosition(0, 0);
        // The first pass selects the sweet in column 0. The second presses the walnut in column 1,
        // and the selection has to remain on the sweet.
        for (var column = 0; column < 2; column++)
        {
            hand.Press(column, 0);
            hand.Release(column, 0);
            Assert.Equal(sweet, board.Level.Controls.SelectedPos);
        }
    }

    [Fact]
    public void Touching_ribbons_are_removed_together()
    {
        // The hit is on the "1" in the top row. It touches the "4" to its left and the "2" below
        // it, and both go completely, whatever their number. The ribbons in the lowest row touch
        // that "2" only diagonally, so they stay, as does the separate "3".
        var board = new TestBoard(["41#3", "#2r#", "2#1#"], spawns: false, legend: "1 Ribbon1, 2 Ribbon2, 3 Ribbon3, 4 Ribbon4");
        board.Hit(1, 2).Rest();
        Assert.Equal(["__#3", "#_r#", "2#1#"], board.Rows());
    }

    [Fact]
    public void The_last_jelly_sets_the_fruit_free()
    {
        // The fruit lies under a jelly with one layer left, so a single hit has to count for both
        // goals.
        var board = new TestBoard(["fypy"], spawns: false, legend: "f PinkJelly1 PinkFruit", goals: [Goal.PinkFruit, Goal.PinkJelly]);
        board.Hit(0, 0).Rest();
        Assert.Equal(1, board.Goals[Goal.PinkFruit]);
        Assert.Equal(1, board.Goals[Goal.PinkJelly]);
        Assert.StartsWith("nothing", board.Describe());
    }

    [Fact]
    public void A_sunflower_gives_flowers_until_the_goal_has_enough()
    {
        var board = new TestBoard(["1"], spawns: false, legend: "1 SunFlower3", goals: [Goal.SunFlower]);
        board.Hit(0, 0).Rest().Level.Clock.Advance(1);
        board.Hit(0, 0).Rest().Level.Clock.Advance(1);
        // The goal is closed between two hits, so the third one finds that no more flowers are
        // needed. The count stays at 2, and the sunflower itself is never used up.
        board.Goals.Close(Goal.SunFlower);
        board.Hit(0, 0).Rest();
        Assert.Equal(2, board.Goals[Goal.SunFlower]);
        Assert.Equal("SunFlower3", board.Describe());
    }

    [Fact]
    public void The_hit_for_the_last_flower_meets_the_goal_at_once()
    {
        var board = new BlockBoard("...|.f.|...", blocks: "", "SunFlower 1", """ "f": "SunFlower3" """);
        board.Hit(1, 1);
        // This is asked before Rest, so the goal has to be complete while the clock hasn't moved
        // since the hit.
        Assert.True(board.Play.Goals.AreTargetsCompleteWithIntCommitPairs);
        Assert.Equal(1, board.Rest()[Goal.SunFlower]);
    }

    [Fact]
    public void An_open_ring_box_closes_after_the_next_move()
    {
        var board = new TestBoard(["1yypyrr"], spawns: false, legend: "1 DiamondRing2", goals: [Goal.DiamondRing]);
        // The swap makes "1yyyprr", and the match beside the box opens it. The swap by itself
        // doesn't close it again, only the UseMove below does.
        board.Swap(3, 0, Right).Rest();
        Assert.StartsWith("DiamondRing1", board.Describe());
        board.UseMove().Rest();
        Assert.StartsWith("DiamondRing2", board.Describe());
    }

    [Fact]
    public void Every_move_opens_or_closes_the_chests_even_if_the_board_is_not_at_rest()
    {
        var board = new TestBoard(["1#2"], spawns: false, legend: "1 ChestObstacle1, 2 ChestObstacle2");
        board.UseMove().Rest();
        Assert.Equal("ChestObstacle2, SimpleBox1, ChestObstacle1", board.Describe());
        board.Level.Clock.Advance(1);
        // Both moves are made while the box still breaks.
        board.Hit(1, 0).UseMove().UseMove().Rest();
        // Two moves switch each chest twice, back to where it was. If one of the moves were lost,
        // the two chests would have changed places in this text.
        Assert.Equal("ChestObstacle2, nothing, ChestObstacle1", board.Describe());
    }

    [Fact]
    public void Open_chests_and_money_banks_and_coins_on_the_board_pay_one_coin_each()
    {
        var board = new TestBoard(["123"], spawns: false, legend: "1 ChestObstacle1, 2 MoneyBankObstacle, 3 CoinObstacle");
        // The second of waiting lets the chest recover, so that the later hit is not ignored
        // merely for coming too soon.
        board.Hit(0, 0).Hit(1, 0).Hit(2, 0).Rest().Level.Clock.Advance(1);
        // An emptied chest pays nothing.
        board.Hit(0, 0).Rest();
        // The bank and the coin disappear with their hit, but the chest stays on the board in its
        // emptied form.
        Assert.Equal("ChestObstacle3, nothing, nothing", board.Describe());
        Assert.Equal(3, board.Goals.Coins);
    }

    [Fact]
    public void A_letter_box_opens_a_tenth_of_a_second_after_the_board_comes_to_rest()
    {
        var board = new TestBoard(["3"], spawns: false, legend: "3 LetterBoxCandy3", goals: [Goal.LetterBox]);
        board.UseMove();
        // Half of the tenth of a second has passed, so the box must still be shut. Rest then plays
        // the remaining time.
        board.Level.Clock.Advance(0.05);
        Assert.Equal("LetterBoxCandy3", board.Describe());
        board.Rest();
        Assert.Equal("LetterBoxCandy1", board.Describe());
    }

    [Fact]
    public void Letter_boxes_open_after_moves_until_all_letters_are_there()
    {
        // A box that is placed as LetterBoxCandy2 starts with a letter.
        var board = new TestBoard(["23"], spawns: false, legend: "2 LetterBoxCandy2, 3 LetterBoxCandy3", goals: [Goal.LetterBox]);
        // The hit takes the letter, which counts for the goal, and shuts the first box. The move
        // then opens only the second one, because the first was hit just now.
        board.Hit(0, 0).UseMove().Rest();
        Assert.Equal(1, board.Goals[Goal.LetterBox]);
        Assert.Equal("LetterBoxCandy3, LetterBoxCandy1", board.Describe());
        // After a hit, a box stays shut for at least two seconds.
        board.Level.Clock.Advance(2);
        board.UseMove().Rest();
        Assert.Equal("LetterBoxCandy1, LetterBoxCandy1", board.Describe());
        // Once the goal is closed, open boxes shut with the following moves and don't open again.
        board.Goals.Close(Goal.LetterBox);
        board.UseMove().Rest().UseMove().Rest();
        Assert.Equal("LetterBoxCandy3, LetterBoxCandy3", board.Describe());
    }

    [Fact]
    public void Chicks_fly_once_the_last_egg_is_cracked()
    {
        var board = new TestBoard(["1g12"], spawns: false, legend: "1 ChickenFlyBird1, 2 ChickenFlyBird2");
        // Cracking the first egg changes it from 1 to 2, but an uncracked egg is left in column 2,
        // so no chick flies yet.
        board.Hit(0, 0).Rest();
        Assert.Equal(["2g12"], board.Rows());
        // Now all eggs are cracked, and all three chicks leave at once, although the green sweet
        // separates them.
        board.Hit(2, 0).Rest();
        Assert.Equal(["_g__"], board.Rows());
    }

    [Fact]
    public void A_ladybug_settles_on_a_sweet_and_disappears_with_it()
    {
        var board = new TestBoard(["1boobo"], spawns: false, legend: "1 JarRedBug2", goals: [Goal.JarRedBug]);
        board.Hit(0, 0).Rest();
        // A ladybug that sits on a sweet doesn't count yet. It counts when that sweet is removed.
        Assert.Equal(0, board.Goals[Goal.JarRedBug]);
        Assert.Single(board.Level.Board, square => square.Drop is { IsLadyBugOn: true, Type: DropItemType.OrangeColor });
        // The swap lines up three orange sweets in columns 2 to 4, which frees the first ladybug.
        // The hit then breaks the jar and lets out the second.
        board.Swap(4, 0, Right).Hit(0, 0).Rest();
        // No orange or red sweet is left, so both ladybugs have reached the goal.
        Assert.Equal(2, board.Goals[Goal.JarRedBug]);
    }

    [Fact]
    public void A_landed_ladybug_does_not_fly_again()
    {
        var board = new TestBoard(["1ro"], spawns: false, legend: "1 JarRedBug2", goals: [Goal.JarRedBug]);
        board.Hit(0, 0).Rest().Level.Clock.Advance(1);
        Assert.True(board.Level.Board[2, 0].HasRedBugOnCandy, "A ladybug prefers orange to red.");
        Assert.DoesNotContain(board.Level.Effects, effect => effect.Name == "Ladybug");
    }

    /// <summary>The legend for a square x that takes no jelly and no cream, and isn't shuffled.</summary>
    private const string RefusingSquare = """ "x": "disableYellowJellySpread disableCreamMachine disableShuffle" """;

    [Fact]
    public void A_ladybug_flies_to_the_goal_if_the_only_sweet_refuses_it()
    {
        const string legend = """ "1": "JarRedBug2", "o": "OrangeColor disableLadybug" """;
        // The hit lets out one of the jar's two ladybugs. The orange sweet is the only place to
        // land and has disableLadybug, so the ladybug counts straight away.
        var board = new BlockBoard("   |   |1o ", blocks: "", "JarRedBug 2", legend);
        Assert.Equal(1, board.Hit(0, 0).Rest()[Goal.JarRedBug]);
    }

    [Fact]
    public void Jelly_does_not_spread_to_squares_that_refuse_it()
    {
        // The jelly has a refusing square on both sides, so a count above 1 would mean that it has
        // spread there.
        var board = new BlockBoard("   |   |xjx", blocks: "", legend: $""" "j": "YellowJelly1", {RefusingSquare} """);
        Assert.Equal(1, board.UseMove().Rest().Count(ObstacleItemType.YellowJelly1));
    }

    [Fact]
    public void A_cream_machine_spares_squares_that_refuse_cream()
    {
        const string machine = """ "M": { "SquareGroupBlockType": "WhiteYellowCreamMachine", "itemAmount": 2 } """;
        // The machine fills the two squares marked M, and the hit is on its lower one. Only the
        // square at (2, 0) takes cream, so the cream has to land there although the machine may
        // place two.
        var board = new BlockBoard("Mxx|Mxx|xx.", machine, legend: RefusingSquare).Hit(0, 1).Rest();
        Assert.Equal(ObstacleItemType.WhiteCream1, board.Level.Board[2, 0].PriorObstacle?.Type);
    }

    [Fact]
    public void A_shuffle_spares_squares_that_refuse_it()
    {
        var board = new BlockBoard("...|...|xxx", blocks: "", legend: RefusingSquare);
        // The local function builds a new list on each call, so this one keeps the sweets from
        // before the shuffle.
        var before = LowestRow();
        board.Level.Shuffle.ShuffleItem(force: true);
        board.Rest();
        Assert.Equal(before, LowestRow());

        List<DropItemType?> LowestRow() => [.. Enumerable.Range(0, 3).Select(column => board.Level.Board[column, 0].Drop?.Type)];
    }

    [Fact]
    public void A_ladybug_stays_on_a_sweet_that_becomes_a_balloon_but_leaves_one_that_becomes_a_bomb()
    {
        var board = new TestBoard(["o"], spawns: false, goals: [Goal.JarRedBug]);
        var square = board.Level.Board[0, 0];
        // The ladybug is put on the sweet directly, so the test needs no jar.
        square.Drop!.IsLadyBugOn = true;
        board.Level.Drops.CreateDropCandy(square, DropItemType.FlyBalloon5, isStable: true);
        Assert.True(square.Drop.IsLadyBugOn);
        board.Level.Drops.CreatePowerBoost(square, DropItemType.Bomb, isFast: true);
        // The bomb can't carry the ladybug and the board has no other sweet, so it counts for the
        // goal without the clock being advanced.
        Assert.Equal(1, board.Goals[Goal.JarRedBug]);
    }

    [Fact]
    public void Coins_found_during_a_level_are_paid_with_the_win()
    {
        const int CoinsOfWin = 30;
        const string Text =
            """{ "moves": 9, "goals": { "SimpleBox": 1 }, "legend": { "m": "MoneyBankObstacle" }, "board": ["gbyy", "yggb", "#mgb"] }""";
        using var play = new MyCandyLevelMaster(
            LevelReader.Read("test", Text), seed: 1, clock: new(), clips: new([], Log.Silent), Log.Silent);
        play.InitMatch3LevelData();
        // The money bank at (1, 0) has to be hit before the box at (0, 0), because breaking the
        // box meets the only goal and wins the level.
        play.Level.Hits.TriggerEvent(new(new(1, 0), Source.PowerBoost));
        play.Level.Clock.Advance(3);
        play.Level.Hits.TriggerEvent(new(new(0, 0), Source.PowerBoost));
        play.Level.Clock.Advance(3);
        // The coin from the bank is added to the reward for the win, which makes 31.
        Assert.Equal(CoinsOfWin + 1, play.State.Reward!.Value.Coins);
    }
}
