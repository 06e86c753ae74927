/*
 * Checks that clocks run callbacks and routines at their exact due times, however coarsely time is
 * advanced. Time moves only through Advance, and callbacks note the clock's reading in a list that
 * is compared afterwards. Some tests use a single clock; others use a pair, game and real, which
 * advance together while the game clock has its own speed. A Life passed along with a wait or
 * routine cancels it when the life ends.
 */
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Platform;

public class ClockTests
{
    [Fact]
    public void Callbacks_run_in_order_and_at_their_times()
    {
        var clock = new Clock();
        var seen = new List<(string, double)>();
        clock.After(0.3, () => seen.Add(("late", clock.Now)));
        clock.After(0.1, () =>
        {
            seen.Add(("early", clock.Now));
            // The new wait counts from the callback's own due time, so it ends at 0.2 and still
            // runs within the same Advance.
            clock.After(0.1, () => seen.Add(("follows", clock.Now)));
        });
        clock.After(0.1, () => seen.Add(("same time, asked later", clock.Now)));

        clock.Advance(1);

        Assert.Equal([("early", 0.1), ("same time, asked later", 0.1), ("follows", 0.2), ("late", 0.3)], seen);
        Assert.Equal(1, clock.Now);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    [InlineData(0.5)]
    public void The_frame_rate_does_not_affect_times(double framesPerSecond)
    {
        var clocks = new Clocks();
        clocks.Game.Speed = 2;
        var seen = new List<double>();
        clocks.Game.Run(Steps(clocks.Game, seen));

        // Four real seconds are eight game seconds at double speed, more than the routine needs.
        // At 0.5 frames per second, the first step alone covers four game seconds, so the whole
        // routine runs inside it and must still see the exact times.
        for (var i = 0; i < 4 * framesPerSecond; i++) clocks.Advance(1 / framesPerSecond);

        // Wait.Frames always counts sixtieths of a second.
        Assert.Equal([0, 0.1, 0.1 + 1 / 60.0, 0.1 + 1 / 60.0 + 1.5], seen);
    }

    private static IEnumerable<Wait> Steps(Clock clock, List<double> seen)
    {
        seen.Add(clock.Now);
        yield return Wait.Seconds(0.1);
        seen.Add(clock.Now);
        yield return Wait.Frames(1);
        seen.Add(clock.Now);
        yield return Wait.Seconds(1.5);
        seen.Add(clock.Now);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_callback_can_cancel_another_clocks_callback_that_is_due_at_the_same_time(bool hasLaterCallback)
    {
        var clocks = new Clocks();
        using var life = new Life();
        clocks.Game.After(1, () => Assert.Fail("It was cancelled."), life);
        // This later callback is the next in line once the cancelled one is gone. It must not be
        // run merely because the game clock had something due at 1.
        if (hasLaterCallback) clocks.Game.After(60, () => Assert.Fail("It ran too early, in place of the cancelled one."));
        clocks.Real.After(1, life.Dispose);

        clocks.Advance(2);

        Assert.Equal(2, clocks.Game.Now);
    }

    [Fact]
    public void Callbacks_of_both_clocks_run_in_the_order_of_their_due_times()
    {
        var clocks = new Clocks();
        clocks.Game.Speed = 0.5;
        var seen = new List<string>();
        // At half speed, 0.1 of game time is reached after 0.2 real seconds, and 0.3 real seconds
        // are 0.15 of game time. Hence the callback asked for on the game clock comes first.
        clocks.Game.After(0.1, () => seen.Add($"game callback at {clocks.Real.Now} of real time"));
        clocks.Real.After(0.3, () => seen.Add($"real callback at {clocks.Game.Now} of game time"));

        clocks.Advance(1);

        Assert.Equal(["game callback at 0.2 of real time", "real callback at 0.15 of game time"], seen);
        Assert.Equal(0.5, clocks.Game.Now, precision: 12);
    }

    [Fact]
    public void The_end_of_a_life_cancels_its_waits_and_routines()
    {
        var clock = new Clock();
        using var life = new Life();
        var seen = new List<string>();
        clock.After(1, () => seen.Add("wait"), life);
        clock.Run(TakeAndGiveBack(seen), life);
        clock.After(0.5, life.End);

        clock.Advance(5);

        Assert.Equal(["taken", "given back"], seen);
    }

    private static IEnumerable<Wait> TakeAndGiveBack(List<string> seen)
    {
        seen.Add("taken");
        try
        {
            // The condition never holds, so only the end of the life can leave this wait. The
            // finally block must then run, or whatever a routine has taken would stay taken.
            yield return Wait.Until(() => false);
        }
        finally
        {
            seen.Add("given back");
        }
    }
}
