/*
 * Plays small boards with unusual combinations of obstacles, portals, spawners, goals and areas,
 * and checks where they end up. Most tests call Start, which reads a level from JSON and builds a
 * play on the test's own clock. They then act through the level's controls, advance the clock or
 * let the board come to rest, and look at squares, goals, events or the log. Nothing moves until
 * the clock does, so handlers are attached before the action they observe. Tests of single squares
 * use TestBoard instead, where hits are given directly and spawning can be turned off.
 */
using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Levels;

/// <summary>
/// Boards that none of the game's levels has, but a designer may write. On their maps, b, g, y, p, o and r are coloured sweets, - and I
/// rockets, B a bomb, * a rainbow, # a box, c a cup, . any sweet, _ an empty square, and a blank a hole. Squares are counted from the
/// bottom left, starting at 0.
/// </summary>
public sealed class RareBoardTests : IDisposable
{
    /// <summary>
    /// Two areas of four columns by three rows, both ends included. Column 4 lies between them, so
    /// the maps that use this have nine characters per row with a blank in the middle.
    /// </summary>
    private const string TwoAreas = """
        "multiBoardBase": [{ "index": 1, "startX": 0, "startY": 0, "endX": 3, "endY": 2, "isSeparated": true },
                           { "index": 2, "startX": 5, "startY": 0, "endX": 8, "endY": 2, "isSeparated": true }]
        """;

    /// <summary>
    /// Loaded once and shared by the tests of this class, whereas xUnit creates a new instance, and
    /// so a new clock, for each test case.
    /// </summary>
    private static readonly ClipLibrary Clips = ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    private readonly Clock clock = new();
    /// <summary>
    /// Stays null in tests that use a TestBoard or a simulator, so Level may be used only after a
    /// play has been created.
    /// </summary>
    private MyCandyLevelMaster? play;

    private Level Level => play!.Level;

    public void Dispose() => play?.Dispose();

    [Fact]
    public void A_line_of_four_completed_by_a_swap_with_a_rainbow_leaves_a_rocket_but_is_not_reported_as_a_match()
    {
        Start("""{ "moves": 9, "goals": { "RedColor": 99 }, "colours": "gypo", "board": ["gypog", "ypogy", "pobyp", "bb*bo"] }""");
        var matched = new List<DropItemType>();
        Level.Events.Matched += matched.Add;
        // The blue sweet at (2, 1) changes places with the rainbow at (2, 0), so the bottom row
        // begins with four blue sweets.
        Level.Controls.OnSwap(new(2, 1), Down);
        // Small steps catch the rocket as soon as it lies in the square, before anything later can
        // set it off or move it. After 300 steps, or 6 seconds, the assertion decides.
        for (var i = 0; i < 300 && !Level.Board[2, 0].HasFreePowerBoost; i++) clock.Advance(0.02);
        Assert.Equal(DropItemType.RocketVertical, Level.Board[2, 0].Drop?.Type);
        Assert.DoesNotContain(DropItemType.RocketVertical, matched);
    }

    [Fact]
    public void Every_item_of_a_spawner_is_either_refused_or_playable()
    {
        var robot = new LevelSimulator(Clips, Log.Silent);
        // Each name of both enums is tried as the first item of a spawner, in the field that
        // belongs to its enum. A new enum value is therefore covered without a change here.
        var items = Enum.GetNames<DropItemType>().Select(name => (name, "dropItemType"))
            .Concat(Enum.GetNames<ObstacleItemType>().Select(name => (name, "obstacleItemType")));
        var refused = new List<string>();
        foreach (var (name, field) in items)
        {
            try
            {
                var level = LevelReader.Read(file: "x", $$"""
                    { "moves": 4, "goals": { "RedColor": 99 }, "board": [".s...", ".....", ".I...", "....."],
                      "spawners": { "s": { "patternItems": [{ "{{field}}": "{{name}}" }, {}, {}] } } }
                    """);
                // A level that can be read must also be playable, so the robot's note has to be
                // null.
                var fault = robot.PlayOnce(new(level, LevelNo: 10), seed: 1).Note;
                // The name stands on both sides only so that a failure shows which item caused it.
                Assert.Equal((name, null), (name, fault));
            }
            catch (BrokenLevelException)
            {
                refused.Add(name);
            }
        }
        // Without these two checks, a reader that refused every item, or none, would pass too.
        Assert.Contains("RopeLeft", refused);
        Assert.DoesNotContain(refused, name => name is "FourSideRocket" or "WaterMelon2" or "Penguin" or "IceObstacleLayer1");
    }

    [Fact]
    public void A_four_sided_rocket_clears_its_row_and_its_column_and_counts_once()
    {
        // Both goals ask for more than the rocket can give, so the level isn't won while the
        // counts are read.
        Start("""
            { "moves": 9, "goals": { "Rocket": 9, "SimpleBox": 9 }, "legend": { "+": "FourSideRocket" },
              "board": ["###", "#+#", "###"] }
            """);
        Assert.True(Level.Controls.OnDoubleClick(new(1, 1)));
        TestBoard.Rest(Level);
        // The rocket in the middle reaches the four boxes beside, above and below it and leaves
        // the corners. It flies in two directions but counts as 1 rocket, hence 1 and 4.
        Assert.Equal([1, 4], play!.Goals.Targets.Select(goal => goal.Current));
    }

    [Fact]
    public void Every_special_sweet_made_by_a_combination_is_reported()
    {
        // The bomb on the map was not created in play, so it must not be reported. Only those made
        // later enter the sums.
        Start("""{ "moves": 9, "goals": { "RedColor": 99 }, "board": [".....", ".....", ".....", "*B..."] }""");
        var bombs = 0;
        var bombsOfMatches = 0;
        var bombsOfCombination = 0;
        Level.Events.PowerUpCreated += type =>
        {
            if (type == DropItemType.Bomb) bombs++;
        };
        // Sweets that fall afterwards may form bombs by matching. They are counted apart, so that
        // the total can be split into its two origins.
        Level.Events.Matched += type =>
        {
            if (type == DropItemType.Bomb) bombsOfMatches++;
        };
        Level.Events.PowerUpUsed += use =>
        {
            if (use is { Type: DropItemType.Bomb, IsCreatedByCombo: true }) bombsOfCombination++;
        };
        Level.Controls.OnSwap(new(0, 0), Right);
        TestBoard.Rest(Level);
        // A count of zero on both sides would satisfy the equation, so the combination must first
        // be seen to have made several bombs.
        Assert.True(bombs > 1);
        Assert.Equal(bombsOfMatches + bombsOfCombination, bombs);
    }

    [Fact]
    public void A_special_sweet_that_passes_a_portal_is_not_counted_again()
    {
        // The upper row is cut off by holes, so the bomb can leave it only through the portal from
        // (0, 4) to (0, 2). The sweet at the exit falls to (0, 0), and the bomb then stops at (0,
        // 1).
        Start("""
            { "moves": 9, "goals": { "RedColor": 99 }, "legend": { "i": "portalIn1 Bomb", "o": "portalOut1" },
              "board": ["i..", "   ", "o..", "_..", "_.."] }
            """);
        var made = 0;
        Level.Events.PowerUpCreated += type =>
        {
            if (type == DropItemType.Bomb) made++;
        };
        clock.Advance(5);
        // The bomb comes to rest above the sweet that was in the exit square.
        Assert.Equal((DropItemType.Bomb, 0), (Level.Board[0, 1].Drop?.Type, made));
    }

    [Fact]
    public void A_spare_cup_does_not_delay_a_win()
    {
        // One cup is needed and the board has two. The bomb on the exit makes way for the cup
        // above it, while column 3 has no exit for the other, which must not keep the level open.
        Start($$"""
            { "moves": 9, "goals": { "BlueCup": 1 }, "legend": { "e": "exitPoint Bomb" }, {{TwoAreas}},
              "board": ["...c ....", "c... ....", "e... ...."] }
            """);
        Level.Controls.OnDoubleClick(new(0, 0));
        clock.Advance(10);
        Assert.Equal(BoardStateEnum.Complete, Level.State);
    }

    [Theory]
    [InlineData("LetterBox", "LetterBoxCandy1", "L...", true)]
    [InlineData("LetterBox", "LetterBoxCandy1", "....", false)]
    [InlineData("SunFlower", "SunFlower3", "L...", true)]
    [InlineData("SunFlower", "SunFlower3", "....", false)]
    [InlineData("Clock", "Clock2", "L...", false)]
    public void A_needed_obstacle_is_left_behind_only_if_it_is_endless_and_the_next_area_has_one_too(
        string goal, string kind, string next, bool goesOn)
    {
        // The goal of 9 is not reached in the first area, so leaving it depends on the rule alone.
        // The obstacle stands beside the rocket and still exists after the hit, except that the
        // clock is not endless and therefore holds the player even though the next area has one.
        Start($$"""
            { "moves": 9, "goals": { "{{goal}}": 9 }, "legend": { "L": "{{kind}}" }, {{TwoAreas}},
              "board": [".... ....", ".... ....", "L-.. {{next}}"] }
            """);
        Level.Controls.OnDoubleClick(new(1, 0));
        clock.Advance(15);
        Assert.Equal(goesOn, Level.Board.IsLastBoardIndex);
    }

    // A goal for rockets keeps nobody in an area, because matches make rockets in every area.
    [Theory]
    [InlineData("\"Boomerang\": 1", "\"legend\": { \"x\": \"Boomerang1\" }", "x...", "....", false)]
    [InlineData("\"Rocket\": 9", "\"legend\": { \"x\": \"Boomerang1\" }", "x...", "....", true)]
    [InlineData("\"Balloon\": 9", "\"legend\": { \"x\": \"balloonSpawnPoint\" }", "x...", "....", false)]
    [InlineData("\"IceCubeLayer\": 4", "\"blocks\": { \"x\": { \"SquareGroupBlockType\": \"IceFreezerBlock\" } }", "xx..", "xx..", false)]
    [InlineData("\"Boomerang\": 3",
        """ "spawners": { "x": { "patternItems": [{}, {}, {}, {}, {}, {}, {}, {}, {}, { "dropItemType": "Boomerang1" }] } } """,
        "x...", "....", false)]
    [InlineData("\"WaterMelon\": 3",
        """ "spawners": { "x": { "patternItems": [{}, {}, {}, {}, {}, {}, {}, {}, {}, { "obstacleItemType": "WaterMelon1" }] } } """,
        "x...", "....", false)]
    [InlineData("\"Rocket\": 3",
        """ "spawners": { "x": { "patternItems": [{ "dropItemType": "RocketVertical" }] } } """,
        "x...", "....", true)]
    public void An_area_is_left_once_it_holds_nothing_that_a_goal_needs(string goal, string field, string top, string middle, bool goesOn)
    {
        // The rocket at (2, 0) breaks the box at (3, 0), the only one in this area. After that,
        // only the second goal can hold the player here. What a spawner has yet to supply counts
        // as well: in two rows the needed item comes tenth, after nine others, and the area is
        // still kept.
        Start($$"""
            { "moves": 9, "goals": { "SimpleBox": 2, {{goal}} }, {{field}}, {{TwoAreas}},
              "board": ["{{top}} ....", "{{middle}} ....", "..-# #..."] }
            """);
        Level.Controls.OnDoubleClick(new(2, 0));
        clock.Advance(15);
        // The second area is also the last, so this flag tells whether the play has moved on.
        Assert.Equal(goesOn, Level.Board.IsLastBoardIndex);
    }

    /// <summary>
    /// Zero stands for no number. For 1 and 0, sorting would put the right area first, at column 5;
    /// because one number is missing, the listed order applies and play starts at column 0.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 0)]
    [InlineData(2, 1, 5)]
    [InlineData(0, 0, 0)]
    [InlineData(1, 0, 0)]
    public void Areas_are_played_in_the_order_of_their_numbers_or_as_listed_if_one_has_none(int left, int right, int firstColumn)
    {
        Start($$"""
            { "moves": 9, "goals": { "RedColor": 9 }, "board": [".... ....", ".... ....", ".... ...."],
              "multiBoardBase": [{ "index": {{left}}, "endX": 3, "endY": 2 }, { "index": {{right}}, "startX": 5, "endX": 8, "endY": 2 }] }
            """);
        Assert.Equal(firstColumn, Level.Board.ActiveArea.StartPosition.SquareCol);
    }

    [Fact]
    public void An_area_that_never_held_anything_to_collect_is_left_at_once()
    {
        // Built by hand, because Start leaves out the check that this test is about. The only box
        // lies in the second area.
        play = new(LevelReader.Read(file: "x", $$"""
            { "moves": 9, "goals": { "SimpleBox": 1 }, {{TwoAreas}}, "board": [".... ....", ".... ....", ".... #..."] }
            """), seed: 1, clock, Clips, Log.Silent);
        play.State.PlayLevel();
        clock.Advance(10);
        Assert.True(Level.Board.IsLastBoardIndex);
        // Reaching the second area is not enough; the board must also accept moves there.
        Assert.Equal(BoardStateEnum.Unlocked, Level.State);
    }

    [Fact]
    public void A_level_won_on_the_way_to_the_next_area_does_not_move_on()
    {
        // The rocket breaks the only box, so the first area holds nothing more to collect. The
        // goal for red sweets is still open and keeps the level from being won at that point.
        Start($$"""
            { "moves": 9, "goals": { "SimpleBox": 1, "RedColor": 9 }, {{TwoAreas}}, "board": [".... ....", ".... ....", "-b#. ...."] }
            """);
        Level.Controls.OnDoubleClick(new(0, 0));
        while (!play!.Areas.IsBoardMoving) clock.Advance(0.1);
        // This completes the last goal while the view is between the areas. The win has to cancel
        // the move, so the first area stays the active one.
        play.Goals.AddToTargetItem(Match3TargetItemEnum.RedColor, 9);
        clock.Advance(10);
        Assert.Equal((BoardStateEnum.Complete, false, false), (Level.State, play.Areas.IsBoardMoving, Level.Board.IsLastBoardIndex));
    }

    [Fact]
    public void The_view_starts_on_the_last_area_and_sweets_that_fall_meanwhile_match_once_it_reaches_the_first()
    {
        // All squares but those with boxes start empty, so the sweets have to fall in while the
        // view travels. Matches they form on the way must wait until it has arrived.
        var level = LevelReader.Read(file: "x", $$"""
            { "moves": 9, "colours": "bgyp", "goals": { "WoodenBox": 2 }, "legend": { "w": "WoodenBox4" }, {{TwoAreas}},
              "board": ["____ ____", "____ ____", "w___ w___"] }
            """);
        // Which sweets fall depends on the seed, so several seeds give several chances of a match
        // during the journey.
        for (var seed = 1UL; seed <= 5; seed++)
        {
            play = new(level, seed, clock, Clips, Log.Silent);
            play.State.PlayLevel();
            Assert.True(Level.Board.IsLastBoardIndex);
            // Long enough for the view to travel from the last area to the first and for play to
            // begin.
            clock.Advance(8);
            Assert.Equal((PlayStep.Playing, false), (play!.State.Step, Level.Board.IsLastBoardIndex));
            TestBoard.Rest(Level);
            TestBoard.AssertAtRest(Level, $"seed {seed}");
        }
    }

    [Fact]
    public void Two_areas_of_nine_by_nine_fit()
    {
        // Each row is 19 characters wide: columns 0 to 8, a hole at 9, and columns 10 to 18.
        Start($$"""
            { "moves": 9, "goals": { "RedColor": 9 }, "board": [{{string.Join(',', Enumerable.Repeat("\"......... .........\"", 9))}}],
              "multiBoardBase": [{ "index": 1, "endX": 8, "endY": 8 }, { "index": 2, "startX": 10, "endX": 18, "endY": 8 }] }
            """);
        Assert.Equal(2, Level.Board.BoardBaseAreas.Count);
    }

    /// <summary>
    /// Both names for ice draw on the same three layers: 2 + 1 can be met, 2 + 2 cannot. One rocket
    /// can't serve two goals either, but the board has two, enough for 1 + 1.
    /// </summary>
    [Theory]
    [InlineData("\"IceLayer\": 2, \"IceLayer2\": 1", true)]
    [InlineData("\"IceLayer2\": 2, \"IceLayer\": 1", true)]
    [InlineData("\"IceLayer\": 2, \"IceLayer2\": 2", false)]
    [InlineData("\"AnyPowerUp\": 1, \"Rocket\": 1", true)]
    public void Goals_that_count_the_same_items_share_the_supply(string goals, bool canBeWon)
    {
        // The board has three layers of ice and two rockets.
        Start($$"""{ "moves": 9, "goals": { {{goals}} }, "legend": { "i": "IceLayer1" }, "board": [".....", ".....", "-iiiI"] }""");
        // The first rocket crosses the whole bottom row, so it breaks all the ice and sets off the
        // second rocket too. The entire supply is spent in one move.
        Level.Controls.OnDoubleClick(new(0, 0));
        clock.Advance(10);
        // The game and the check for designers have to agree: a level that the check accepts is
        // won here, and one that it rejects is not.
        Assert.Equal((canBeWon, canBeWon),
            (Level.State == BoardStateEnum.Complete, EditorTargetValidationService.ValidateTargets(play!.Data).Result));
    }

    [Fact]
    public void A_letter_box_emptied_by_a_long_move_does_not_reopen_when_the_move_ends()
    {
        const ObstacleItemType shutBox = ObstacleItemType.LetterBoxCandy3;
        Start("""{ "moves": 9, "goals": { "LetterBox": 9 }, "legend": { "L": "LetterBoxCandy1" }, "board": ["....", "....", "L-.."] }""");
        // This animation counts as running until it is released, so the move begun by the rocket
        // can't end before the box has been emptied and shut.
        var longMove = Level.Running.AsignAnimation("Cascade");
        Level.Controls.OnDoubleClick(new(1, 0));
        clock.Advance(6);
        longMove.Release();
        TestBoard.Rest(Level);
        // The end of the move must find the box shut and leave it so, instead of turning it back
        // to LetterBoxCandy1.
        Assert.Equal(shutBox, Level.Board[0, 0].PriorObstacle!.Type);
    }

    [Fact]
    public void A_colour_with_weight_zero_never_falls()
    {
        // Types and weights belong together by position, so the 0 is that of RedColor.
        var level = LevelReader.Read(file: "x", """
            { "moves": 9, "goals": { "BlueColor": 99 }, "board": [".......", ".......", ".......", ".......", "......."],
              "numberOfDrop": { "dropItemTypes": ["BlueColor", "GreenColor", "RedColor"], "dropPosibility": [100, 100, 0] } }
            """);
        // One filling could lack red by chance. Fifty boards of 35 squares give 1750 sweets, and
        // none of them may be red.
        for (var seed = 0UL; seed < 50; seed++)
        {
            using var built = new MyCandyLevelMaster(level, seed, clock, Clips, Log.Silent);
            Assert.DoesNotContain(built.Level.Board, square => square.Drop!.Type == DropItemType.RedColor);
        }
    }

    /// <summary>
    /// No hit is given, so the eggs have to notice by themselves that none is left to crack.
    /// Nothing spawns, so the squares they leave stay empty.
    /// </summary>
    [Fact]
    public void Eggs_that_all_start_cracked_fly() =>
        Assert.Equal(["_g_"], new TestBoard(["2g2"], spawns: false, legend: "2 ChickenFlyBird2").Rest().Rows());

    [Theory]
    [InlineData("CrossRope1")]
    [InlineData("SimpleBox1")]
    public void A_cracked_egg_waits_until_a_covered_one_is_cracked_too(string cover)
    {
        var board = new TestBoard(["egx"], spawns: false, legend: $"e ChickenFlyBird1, x ChickenFlyBird1 {cover}");
        // Counts eggs at any depth of a square, so one under a rope or box is included. The family
        // covers cracked and whole eggs alike, and the count falls only when they fly.
        int Eggs() => board.Level.Board.SelectMany(square => square.Container?.ObstaclesItemModel ?? [])
            .Count(obstacle => obstacle.Kind.Family == ObstacleItemType.ChickenFlyBird1);
        board.Hit(0, 0).Rest();
        Assert.Equal(2, Eggs());
        // The first hit removes the cover and the second cracks the egg. Only then are both
        // cracked, and they leave together.
        board.Hit(2, 0).Rest().Hit(2, 0).Rest();
        Assert.Equal(0, Eggs());
    }

    [Fact]
    public void A_sweet_in_ice_matches_when_the_box_over_it_goes()
    {
        var board = new TestBoard(["yXy"], spawns: false, legend: "X IceObstacleLayer1 SimpleBox1 YellowColor");
        // The mallet takes only the box. The yellow sweet in the ice then stands between two
        // others, and the three must match without a swap.
        board.Hit(1, 0, TriggeredSourceType.Mallet).Rest().AssertAtRest("after the mallet");
        // The match has broken the ice, but not the sweet in it.
        Assert.Equal("nothing, YellowColor, nothing", board.Describe());
    }

    [Fact]
    public void Removing_a_pink_fruit_leaves_the_walnut_on_its_square()
    {
        var board = new TestBoard(["x"], spawns: false, legend: "x PinkJelly1 PinkFruit Akhrot1", goals: [Match3TargetItemEnum.PinkFruit]);
        // The one hit breaks the jelly and collects the fruit, but must not go on to the walnut
        // below them.
        board.Hit(0, 0).Rest();
        Assert.Equal(("Akhrot1", 1), (board.Describe(), board.Goals[Match3TargetItemEnum.PinkFruit]));
    }

    [Fact]
    public void Sweets_under_a_removed_block_match()
    {
        // The block covers two squares by two in the bottom left corner.
        Start("""
            { "moves": 9, "goals": { "RedColor": 3 }, "board": ["gyp.", "pgy.", "rrr."],
              "squareGroupBlocks": [{ "SquareGroupBlockType": "MilkBottlesBlock", "x": 0, "y": 1, "itemAmount": 1 }] }
            """);
        Level.Hits.TriggerEvent(new(new(0, 0), TriggeredSourceType.PowerBoost));
        clock.Advance(10);
        Assert.Equal(BoardStateEnum.Complete, Level.State);
    }

    [Fact]
    public void A_board_that_loses_its_last_move_is_reshuffled_and_its_hints_return_after_they_were_stopped()
    {
        Start("""{ "moves": 9, "goals": { "RedColor": 99 }, "board": ["bgyp", "ypbg", "bgyB"] }""");
        clock.Advance(1.5);
        // The bomb was the only possible move.
        Level.Drops.CreateDropCandy(Level.Board[3, 0], DropItemType.OrangeColor, isStable: true);
        // Nobody touches the board here, so the loss of the last move has to be noticed without a
        // swap, and one reshuffle has to be enough.
        clock.Advance(2);
        Assert.Equal(1, Level.Shuffle.ShuffleCount);
        clock.Advance(10);
        // Clearing takes away the current hints but must not switch them off for good: without a
        // further move, new ones have to appear within the next 13 seconds.
        Level.Hints.ClearData();
        clock.Advance(13);
        Assert.NotEmpty(Level.Hints.MarkedSquares);
    }

    [Fact]
    public void A_board_without_moves_gets_one_even_if_the_player_keeps_swapping()
    {
        Start("""{ "moves": 9, "goals": { "WoodenBox": 7 }, "legend": { "w": "WoodenBox1" }, "board": ["www", "www", "gwy"] }""");
        // The swap is refused each time, because a box lies above the sweet. Repeating it every
        // 0.2 seconds leaves the board no long pause, yet a move has to turn up within 200 tries,
        // or 40 seconds.
        for (var tries = 0; tries < 200 && !Level.Search.IsAnyPosibilityMovesLeft; tries++)
        {
            Level.Controls.OnSwap(new(0, 0), Up);
            clock.Advance(0.2);
        }
        Assert.True(Level.Search.IsAnyPosibilityMovesLeft);
    }

    [Theory]
    [InlineData("""
        "spawners": { "s": { "CandyPatterntype": "Once", "patternItems": [{}, { "dropItemType": "Boomerang1" }] } }
        """)]
    [InlineData("""
        "spawners": { "s": { "patternItems": [{ "dropItemType": "Boomerang1" }] } },
        "limitBoardItemData": {
          "dropItemLimitsData": [{ "dropType": "Boomerang1", "boardLimit": 9, "levelLimit": 1, "immediateProbability": 0 }] }
        """)]
    public void A_reshuffle_removes_nothing_that_spawners_supply_only_in_limited_numbers(string fields)
    {
        // Both spawners can supply a boomerang, but one runs through its pattern only once and the
        // other is limited to one per level. The boomerang already on the board may therefore be
        // irreplaceable and has to keep its square.
        Start($$"""
            { "moves": 9, "goals": { "Boomerang": 1 }, "legend": { "x": "Boomerang1" }, "board": ["s...", "....", "x..."],
              {{fields}} }
            """);
        // Forced, so the board is reshuffled whether or not it still has a move.
        Level.Shuffle.ShuffleItem(force: true);
        clock.Advance(2);
        Assert.Equal(DropItemType.Boomerang1, Level.Board[0, 0].Drop?.Type);
    }

    [Fact]
    public void Sweets_that_keep_coming_back_to_the_same_portal_come_to_rest()
    {
        // A sweet that enters the portal at (0, 0) comes out at (1, 2) and falls to (1, 1). Boxes
        // fill the other squares below it, so its only way on is back to (0, 0), and the round
        // begins again.
        Start("""
            { "moves": 9, "goals": { "WoodenBox": 2 }, "legend": { "w": "WoodenBox1", "i": "portalIn1", "u": "portalOut1" },
              "board": [". w", "wgw", "b_w", "yww"], "over": [["...", ".u.", "...", "i.."]] }
            """);
        clock.Advance(1);
        // Shows that the sweets are indeed still moving after a second, so that coming to rest
        // below means something.
        Assert.False(Level.IsAtRest);
        // Fails if the board never rests.
        TestBoard.Rest(Level);
    }

    [Fact]
    public void Disabled_boosters_do_nothing_and_a_whisk_is_used_up_at_the_first_move_even_if_it_flies_later()
    {
        var chosen = new Match3BoosterItemSelection().Add(Match3BoosterType.MagicBowl).Add(Match3BoosterType.FlyingWhisk);
        // The whisk is set to fly at the second move. The bowl is chosen and disabled, and the gas
        // burst is disabled without being chosen, so both ways of using a booster are covered.
        Start("""
            { "moves": 9, "goals": { "RedColor": 99 }, "disabledBoosterTypes": ["MagicBowl", "GasBurst"], "activeBoostersAt": 2,
              "board": ["....", "....", "-..."] }
            """, new() { Boosters = chosen });
        var boosters = play!.Boosters.InLevel;
        Assert.False(boosters.Select(Match3BoosterType.GasBurst));
        Assert.False(boosters.UseOn(Match3BoosterType.GasBurst, new(1, 1)));
        Level.Controls.OnDoubleClick(new(0, 0));
        // Only one move has been made and the whisk has not flown yet, but it is already counted
        // as used.
        Assert.Equal(1, play.Log.GetUsedBooster(Match3BoosterType.FlyingWhisk));
        // Stands for the second move, at which the whisk flies. Its flight must not be counted
        // again, so the total below stays at 1.
        Level.Moves.TriggerMove();
        clock.Advance(15);
        // The magic bowl was chosen too, but is disabled.
        Assert.Equal(1, play.Log.GetTotalUsedBoosterAmount);
    }

    [Fact]
    public void The_log_counts_special_sweets_made_by_a_combination_neither_as_used_nor_as_made()
    {
        Start("""{ "moves": 9, "goals": { "RedColor": 99 }, "board": [".....", ".....", ".....", "*-..."] }""");
        var used = 0;
        Level.Events.PowerUpUsed += use =>
        {
            // A combination is reported once but uses up two sweets, here the rainbow and the
            // rocket. The rockets it makes are left out, as the log has to do as well.
            if (!use.IsCreatedByCombo) used += use.IsCombo ? 2 : 1;
        };
        Level.Controls.OnSwap(new(0, 0), Right);
        TestBoard.Rest(Level);
        Assert.Equal((used, 0), (play!.Log.GetUsedPowerUpAmount, play.Log.GetMadePowerupAmount));
    }

    [Theory]
    // The scores are those in ObstacleKinds. A sunflower scores only for a goal.
    [InlineData("DiamondRing1", 621)]
    [InlineData("LetterBoxCandy1", 250)]
    [InlineData("SunFlower1", 0)]
    public void Without_a_goal_a_propeller_still_prefers_some_obstacles(string obstacle, int score)
    {
        // The board has one square and no goals, so the score comes from the obstacle alone.
        var board = new TestBoard(["x"], legend: $"x {obstacle}");
        Assert.Equal(score, new PropellerTargets(board.Level).GetTargetScoreForSquare(board.Level.Board[0, 0], hasBackCarpet: false));
    }

    [Fact]
    public void A_failed_download_is_retried_at_the_next_request()
    {
        // There are just two answers, and Dequeue throws on an empty queue. Requests 1 and 2 take
        // one each and return null; requests 3 and 4 must return the stored level without another
        // download.
        var answers = new Queue<Task<string>>(
            [Task.FromException<string>(new IOException()), Task.FromResult("""{ "moves": 7, "board": ["...", "...", "..."] }""")]);
        var downloads = new LevelLoadFromJsonHandler((_, _) => answers.Dequeue(), Log.Silent);
        var moves = new List<int?>();
        for (var request = 0; request < 4; request++) moves.Add(downloads.GetLevel(3)?.totalMoves);
        // A request returns only what an earlier one has downloaded.
        Assert.Equal([null, null, 7, 7], moves);
    }

    [Fact]
    public void A_jelly_releases_a_bee_at_the_second_hit_only_if_it_had_six_layers()
    {
        var board = new TestBoard(["65"], spawns: false, legend: "6 PinkJelly6, 5 PinkJelly5");
        var bees = 0;
        // Bees are counted by the clips that start under their name, so one that has already flown
        // off is still included.
        board.Level.Events.ClipStarted += (item, _) =>
        {
            if (item.Name == nameof(ObstacleItemType.HoneyBee1)) bees++;
        };
        // After one hit each, neither jelly may have released a bee. The second round gives
        // exactly one, from the jelly that began with six layers.
        board.Hit(0, 0).Hit(1, 0).Level.Clock.Advance(2);
        Assert.Equal(0, bees);
        board.Hit(0, 0).Hit(1, 0).Rest();
        Assert.Equal(1, bees);
    }

    [Fact]
    public void A_refused_swap_resets_the_count_of_reshuffles()
    {
        // The sweet's only neighbour is a box, so the swap can't be carried out. The count is set
        // to 2 by hand, which makes the reset visible.
        var board = new TestBoard(["b#"], spawns: false);
        board.Level.Shuffle.ShuffleCount = 2;
        Assert.Equal(0, board.Swap(0, 0, Right).Level.Shuffle.ShuffleCount);
    }

    /// <summary>Starts a level as robots do: without the introduction, and without the check for an empty first area.</summary>
    private void Start(string level, PlayTerms? terms = null)
    {
        // The fixed seed gives the same sweets in each run, both on squares marked with a dot and
        // from above, so the tests can rely on fixed times.
        play = new(LevelReader.Read(file: "x", level), seed: 1, clock, Clips, Log.Silent, terms);
        play.InitMatch3LevelData();
    }
}
