/*
 * Checks motions of a node whose clock is moved by hand. Calls chained on the node describe steps
 * that run together until a Then, which starts the next step. Advancing the clock ends steps and
 * runs their callbacks, but a motion still under way changes its node only at ShowMotions, so
 * tests call that before they look at values in between.
 */
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Platform;

public class MotionTests
{
    private readonly Clock clock = new();
    private readonly Node node;

    public MotionTests() => node = new Node { Clock = clock };

    [Fact]
    public void Steps_follow_each_other_at_their_exact_times()
    {
        var endedAt = -1.0;
        // The fade ends at 0.25 but the move at 0.5, and the next step waits for the longer one.
        // It then takes 0.3 seconds, so the end comes at 0.8.
        node.MoveTo(100, 0, 0.5, AutoEase.Linear).FadeTo(0.5f, 0.25).Then().MoveBy(10, 20, 0.3, AutoEase.Linear)
            .Then(() => endedAt = clock.Now);

        ExpectAt(0.25, x: 50, y: 0);
        ExpectAt(0.5, x: 100, y: 0);
        ExpectAt(0.65, x: 105, y: 10);
        // One jump far beyond the end. The callback must still see 0.8 on the clock, not 7.
        clock.AdvanceTo(7);

        Assert.Equal((X: 110, Y: 20, Opacity: 0.5f, endedAt: 0.8), (node.X, node.Y, node.Opacity, endedAt));
    }

    [Fact]
    public void A_node_moves_from_elsewhere_back_to_its_own_place()
    {
        node.Place = new(100, 0);
        node.Begin().CurveFrom(control: new(50, 80), start: default, seconds: 1, AutoEase.Linear)
            .ScaleFrom(width: 0, height: 0, seconds: 1).RotateFrom(90, seconds: 1);
        // The starting values apply at once, before the clock has moved.
        Assert.Equal((X: 0, Scale: 0, Turn: 90), (node.X, node.Scale, node.Turn));

        clock.Advance(0.5);
        // Halfway, the control point counts half and the two ends a quarter each: x is 25 + 25 =
        // 50 and y is 40.
        clock.ShowMotions();
        // The curve rises half as high as its control point.
        Assert.Equal((50, 40), (node.X, node.Y));

        clock.Advance(0.5);
        Assert.Equal((X: 100, Y: 0, Scale: 1, Turn: 0), (node.X, node.Y, node.Scale, node.Turn));
    }

    [Fact]
    public void A_node_reaches_a_point_of_the_surface_from_within_a_moved_and_scaled_parent()
    {
        node.Place = new(300, 200);
        node.Size = new(100);
        node.Scale = 2;
        var child = node.Add(new Node { Anchor = new(0.5f) });

        // The target is given in the surface's coordinates, while the child's place is counted
        // within a parent that is moved and doubled in size.
        child.Begin().MoveToGlobal(new(40, 60), 1);
        clock.Advance(1);

        Assert.Equal(new(40, 60), child.ToSurface(default));
    }

    [Theory]
    [InlineData(1 / 30.0)]
    [InlineData(1 / 144.0)]
    [InlineData(50)] // one frame for the whole test
    public void Loops_keep_their_rhythm_at_any_frame_rate(double secondsAFrame)
    {
        var beats = new List<double>();
        // A round takes 0.5 seconds, so four rounds end at 0.5, 1, 1.5 and 2, even if one frame
        // spans them all. Rounding removes the tiny errors of adding up fractions.
        node.Grow(2, 0.25).Then().Shrink(1, 0.25).Then(() => beats.Add(Math.Round(clock.Now, 9))).Loop(4);
        // Goes on for a second after the last round, so that a fifth beat would be noticed.
        while (clock.Now < 3)
        {
            clock.Advance(secondsAFrame);
            clock.ShowMotions();
        }
        Assert.Equal([0.5, 1, 1.5, 2], beats);
        Assert.Equal(1, node.Scale);
    }

    [Fact]
    public void A_newer_motion_replaces_an_older_one_only_where_both_change_the_same_value()
    {
        node.Grow(2, 1).Then().Shrink(1, 1).MoveTo(50, 0, 1);
        clock.Advance(0.5);
        clock.ShowMotions();
        // Takes over the scale for good: the older Shrink, which was still to come, must not bring
        // it back to 1. The older move to 50 goes on.
        node.Grow(3, 0.2);
        clock.Advance(5);
        clock.ShowMotions();
        Assert.Equal((3, 50), (node.Scale, node.X));
    }

    [Fact]
    public void Finish_runs_the_remaining_steps_and_stop_drops_them()
    {
        var log = "";
        var finished = node.MoveTo(10, 0, 1).Then(() => log += "a").Wait(3).MoveTo(20, 0, 1).Then(() => log += "b");
        // The clock stands still here, so the wait of 3 seconds is skipped and both callbacks run
        // within this call.
        finished.Finish();
        Assert.Equal((log: "ab", X: 20f, IsRunning: false), (log, node.X, finished.IsRunning));

        var stopped = node.MoveTo(99, 0, 1).Then(() => log += "c");
        clock.Advance(0.5);
        clock.ShowMotions();
        // The node stays where the motion was stopped, neither going back nor jumping to 99.
        var place = node.X;
        stopped.Stop();
        clock.Advance(2);
        clock.ShowMotions();
        Assert.Equal(("ab", place), (log, node.X));
    }

    [Fact]
    public void A_motion_can_stop_itself_or_remove_its_node()
    {
        var motion = node.Begin();
        // The motion is kept in a variable so that its own step can stop it. The stop must hold at
        // once, within the same Advance, or the next step throws.
        motion.Wait(0.25).Then(() => motion.Stop()).Then(() => throw new InvalidOperationException("goes on"));
        // Removes the node from within a callback of its own motion, while the clock is still
        // advancing.
        node.MoveTo(5, 5, 0.5).Then(node.Remove);
        clock.Advance(2);
        Assert.True(node.Life.HasEnded);
    }

    private void ExpectAt(double time, float x, float y)
    {
        clock.AdvanceTo(time);
        // Without this the node would still show the values of the last frame.
        clock.ShowMotions();
        Assert.Equal((x, y), (node.X, node.Y));
    }
}
