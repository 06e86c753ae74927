using System.Numerics;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

/// <summary>
/// The motion of a node, as a chain: <c>star.Grow(1.3f, 0.10).Then().Shrink(1f, 0.15)</c>. It stops when the node is removed. If two
/// chains change the same value, the newer one wins.
/// </summary>
public sealed partial class NodeMotion : Motion
{
    internal long Number { get; }

    private readonly Node node;

    internal NodeMotion(Node node, Clock clock) : base(clock, node.Life)
    {
        this.node = node;
        Number = node.NextMotionNumber++;
    }

    public NodeMotion MoveTo(float x, float y, double seconds, Easer? ease = null)
    {
        var to = new Vector2(x, y);
        return Animate(Moving.Place, seconds, ease, () =>
        {
            var from = node.Place;
            return t => node.Place = Vector2.Lerp(from, to, (float)t);
        });
    }

    public NodeMotion MoveBy(float x, float y, double seconds, Easer? ease = null) => Animate(Moving.Place, seconds, ease, () =>
    {
        var from = node.Place;
        var to = from + new Vector2(x, y);
        return t => node.Place = Vector2.Lerp(from, to, (float)t);
    });

    /// <summary>Moves in one or more jumps, each <paramref name="height"/> units high.</summary>
    public NodeMotion JumpTo(float x, float y, float height, double seconds, int hops = 1, Easer? ease = null)
    {
        var to = new Vector2(x, y);
        return Animate(Moving.Place, seconds, ease ?? AutoEase.Linear, () =>
        {
            var from = node.Place;
            return t =>
            {
                var hop = t * hops % 1;
                // A parabola from 0 to 0, which reaches the height in the middle.
                var lift = 4 * height * hop * (1 - hop);
                node.Place = Vector2.Lerp(from, to, (float)t) - new Vector2(0, (float)lift);
            };
        });
    }

    /// <summary>Moves along a route in the parent's units. The speed is even only with <see cref="AutoEase.Linear"/>.</summary>
    public NodeMotion Follow(Route route, double seconds, Easer? ease = null) =>
        Animate(Moving.Place, seconds, ease, () => t => node.Place = route.At((float)t));

    public NodeMotion Grow(float scale, double seconds, Easer? ease = null) => ScaleTo(scale, scale, seconds, ease);

    /// <summary>The same as <see cref="Grow"/>. The two names only say which way the size changes.</summary>
    public NodeMotion Shrink(float scale, double seconds, Easer? ease = null) => ScaleTo(scale, scale, seconds, ease);

    /// <summary>Swells and returns to its size, again and again. Swelling and shrinking take this many seconds each.</summary>
    public NodeMotion Breathe(float scale, double seconds) =>
        Grow(scale, seconds, AutoEase.SineInOut).Then().Shrink(1, seconds, AutoEase.SineInOut).Loop();

    /// <summary>Goes through several sizes, one after the other.</summary>
    public NodeMotion GrowThrough(IEnumerable<(float Scale, double Seconds)> steps, Easer? ease = null)
    {
        foreach (var (scale, seconds) in steps) Grow(scale, seconds, ease).Then();
        return this;
    }

    public NodeMotion ScaleTo(float width, float height, double seconds, Easer? ease = null)
    {
        var to = new Vector2(width, height);
        return Animate(Moving.Stretch, seconds, ease, () =>
        {
            var from = node.Stretch;
            return t => node.Stretch = Vector2.Lerp(from, to, (float)t);
        });
    }

    /// <summary>Puts the node there at once, and moves it back to where it was.</summary>
    public NodeMotion MoveFrom(float x, float y, double seconds, Easer? ease = null)
    {
        var home = node.Place;
        node.Place = new(x, y);
        return MoveTo(home.X, home.Y, seconds, ease);
    }

    /// <summary>Turns to an angle without taking the shorter way: from 0 to 720 is two full turns.</summary>
    public NodeMotion RotateTo(float degrees, double seconds, Easer? ease = null) => Animate(Moving.Turn, seconds, ease, () =>
    {
        var from = node.Turn;
        return t => node.Turn = float.Lerp(from, degrees, (float)t);
    });

    public NodeMotion FadeTo(float opacity, double seconds, Easer? ease = null) => Animate(Moving.Opacity, seconds, ease, () =>
    {
        var from = node.Opacity;
        return t => node.Opacity = float.Lerp(from, opacity, (float)t);
    });

    public NodeMotion FadeIn(double seconds, Easer? ease = null) => FadeTo(1, seconds, ease);

    public NodeMotion FadeOut(double seconds, Easer? ease = null) => FadeTo(0, seconds, ease);

    /// <summary>Shakes the node by up to this many units, less and less. Its place stays the same.</summary>
    public NodeMotion Shake(float units, double seconds) => Animate(Moving.Jolt, seconds, AutoEase.Linear, () => t =>
    {
        // Two unrelated frequencies look random, but give the same motion at any frame rate.
        var time = t * seconds * 2 * Math.PI;
        var force = units * (1 - t) * (1 - t);
        node.Jolt = new Vector2((float)(Math.Cos(time * 13.7) * force), (float)(Math.Sin(time * 17.3) * force));
    });

    public override NodeMotion Change(double seconds, Action<double> show, Easer? ease = null)
    {
        base.Change(seconds, show, ease);
        return this;
    }

    public override NodeMotion Then()
    {
        base.Then();
        return this;
    }

    public override NodeMotion Then(Action run)
    {
        base.Then(run);
        return this;
    }

    public override NodeMotion Wait(double seconds)
    {
        base.Wait(seconds);
        return this;
    }

    public override NodeMotion Loop(int times = int.MaxValue)
    {
        base.Loop(times);
        return this;
    }

    /// <summary>Adds a motion that changes one value of the node, until a newer motion changes the same value.</summary>
    /// <param name="begin">Runs when the motion begins. It returns the action that shows each moment, from 0 to 1.</param>
    private NodeMotion Animate(Moving what, double seconds, Easer? ease, Func<Action<double>> begin)
    {
        AddStep(seconds, () =>
        {
            if (!node.Claim(what, this)) return null;
            var show = begin();
            return t =>
            {
                if (node.IsMovedBy(what, this)) show(t);
            };
        }, ease);
        return this;
    }
}
