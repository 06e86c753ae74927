/*
 * Checks what the player sees and hears of blocks, through the level's ClipStarted event and its
 * list of effects. Each test lays out a small BlockBoard, acts on it and moves the clock by hand,
 * so the expected results hang on the exact waits. Listeners are attached before the first hit, or
 * they would miss its clips.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Tests.Blocks;

public class BlockShowTests
{
    [Theory]
    [InlineData(5, "Hit1 Hit1Idle Hit1_Idle2_Start Hit1_Idle2 Hit2 Hit2Idle Hit2_Idle2_Start Hit2_Idle2")]
    [InlineData(0.8, "Hit1 Hit1Idle Hit2 Hit2Idle Hit2_Idle2_Start Hit2_Idle2")]
    public void A_hen_plays_four_clips_after_a_hit_but_fewer_if_hit_again_soon_and_none_if_pressed(double secondsBetweenHits, string steps)
    {
        // With 3 items the hen outlives both hits, which the listener needs, as it looks up
        // board.Block anew at each clip.
        var board = new BlockBoard("....|.MM.|.MM.|....", """ "M": { "SquareGroupBlockType": "HenBlock", "itemAmount": 3 } """);
        var clips = new List<object>();
        board.Level.Events.ClipStarted += (item, playing) =>
        {
            if (item == board.Block) clips.Add(playing.Clip);
        };
        // After 0.8 seconds the second hit cuts the first series short at Hit1Idle, so six clips
        // start instead of eight.
        board.Hit(1, 1, TriggeredSourceType.Mallet).Wait(secondsBetweenHits).Hit(1, 1, TriggeredSourceType.Mallet).Wait(9);
        // The long wait has let the clips run out, so one started by this press would be an extra
        // entry and fail the comparison.
        new CandyBoardItemSwapDetector(board.Level).Press(1, 1);
        Assert.Equal(steps.Split(' ').Select(step => (object)BlockBoard.Clips.Get("HenBlock", step)), clips);
        Assert.True(board.Level.IsAtRest);
    }

    [Fact]
    public void A_bottle_stays_in_its_crate_until_it_flies()
    {
        var board = new BlockBoard(
            "....|.MM.|.MM.|....", """ "M": { "SquareGroupBlockType": "MilkBottlesBlock", "itemAmount": 3 } """, "MilkBottle 3");
        // A bottle flies off 0.2 seconds after the hit that frees it.
        Assert.Equal((Seen: 3, Flying: 0), CountBottles(board.Hit(1, 1).Wait(0.15)));
        // This hit comes at 0.15 seconds. At 0.3 only the first bottle, due at 0.2, has left; the
        // second, due at 0.35, is flying by 0.4.
        Assert.Equal((Seen: 2, Flying: 1), CountBottles(board.Hit(1, 1).Wait(0.15)));
        Assert.Equal((Seen: 1, Flying: 2), CountBottles(board.Wait(0.1)));

        static (int Seen, int Flying) CountBottles(BlockBoard board) =>
            (board.Block.PartsLeft, board.Level.Effects.OfType<GoalFlight>().Count());
    }

    [Theory]
    [InlineData("WoodCutter", "CutterDestroy", 3)]
    [InlineData("BlueCartoon", "PackmanDestroy", 3)]
    [InlineData("PillerBalloon", "PillerBalloonDecrease", 6)]
    public void A_hit_that_comes_too_soon_to_count_is_silent_except_on_a_pillar_balloon(string type, string sound, int times)
    {
        var board = new BlockBoard(".....|WWWW.|.....", $$""" "W": { "SquareGroupBlockType": "{{type}}", "Direction": "Right" } """);
        var soundsHeard = 0;
        // Cues are counted as their clip starts: a total of 3 means one hit heard per round, and 6
        // means both.
        board.Level.Events.ClipStarted += (_, playing) => soundsHeard += playing.Clip.Cues.Count(cue => cue.Name == sound);
        // The second hit of each round comes too soon to count.
        for (var round = 0; round < 3; round++) board.Hit(0, 1).Hit(0, 1).Wait(1);
        Assert.Equal(times, soundsHeard);
    }

    /// <summary>
    /// A length out of range gives no squares instead of being cut to the limit: 16 gives 0, not
    /// 15.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(15, 15)]
    [InlineData(16, 0)]
    public void A_long_block_has_a_minimum_and_a_maximum_length(int length, int squares) =>
        Assert.Equal(squares, BlockSquares.Of(new WoodCutterBlockData { CutterLength = length }).Count);

    [Fact]
    public void A_flyer_lights_up_a_box_but_not_a_pie_and_lands_half_a_square_above_the_middle_of_the_pie()
    {
        // Rows count from the bottom, so the pie covers columns 3 and 4 of rows 2 and 3, with its
        // middle at (3.5, 2.5).
        var pie = new BlockBoard(
            "...MM|...MM|.....|P....", """ "M": { "SquareGroupBlockType": "StraberryPieBlock", "itemAmount": 4 } """, "StraberryPie 1",
            """ "P": "Propeller" """);
        pie.Level.Controls.OnDoubleClick(new(0, 0));
        const double afterLanding = 99;
        Assert.Equal((3.5, 2.5 + 0.5), pie.Level.Effects.Single(effect => effect.Name == "Propeller").Motion!.At(afterLanding));
        Assert.DoesNotContain(pie.Level.Effects, IsGlow);

        var box = new BlockBoard("....X|.....|.....|P....", blocks: "", "SimpleBox 1", """ "P": "Propeller", "X": "SimpleBox2" """);
        box.Level.Controls.OnDoubleClick(new(0, 0));
        Assert.Equal((4, 3), box.Level.Effects.Single(IsGlow).Place);
        Assert.DoesNotContain(box.Rest().Level.Effects, IsGlow);

        static bool IsGlow(Effect effect) => effect.Name == "PropellerLanding";
    }
}
