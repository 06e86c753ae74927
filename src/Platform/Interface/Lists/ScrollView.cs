using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Interface;

/// <summary>
/// Shows a part of its content, which may be longer than the view. The content runs on after a push, can be pulled a little beyond its
/// ends, and follows the mouse wheel.
/// </summary>
public class ScrollView : Control
{
    /// <summary>The time in seconds in which a push loses almost two thirds of its speed.</summary>
    private const float Glide = 0.35f;
    private const float MinSpeed = 25;
    private const float MaxSpeed = 9000;
    private const float Stiffness = 13;
    private const float WheelStep = 170;

    /// <summary>The node that scrolls. Its size decides how far.</summary>
    public Node Content { get; }

    public bool IsHorizontal { get; init; }

    /// <summary>The length over which the content fades out at an edge that has more behind it.</summary>
    public float SoftEdge { get; init; } = 44;

    /// <summary>The content comes to rest only at multiples of this length, or at an end. 0 allows any place.</summary>
    public float Step { get; init; }

    /// <summary>Whether the content can be pulled even when all of it is visible.</summary>
    public bool AlwaysGivesWay { get; set; }

    /// <summary>The scrolled distance, from 0 to <see cref="End"/>; a little less or more while the content gives way.</summary>
    public float Offset
    {
        get
        {
            // This comes first, because the content may move when its size is read.
            var end = End;
            return isHeld || motion is { IsRunning: true } ? shownOffset : Math.Clamp(shownOffset, 0, end);
        }
        set
        {
            motion?.Stop();
            Show(Math.Clamp(value, 0, End));
        }
    }

    /// <summary>The greatest offset, at which the end of the content is in view.</summary>
    public float End => Math.Max(0, Along(Content.Size) - Along(Size));

    /// <summary>Raised when the content has moved. Use it to fetch more items, or to show a button that leads back.</summary>
    public event Action? Scrolled;

    public override Vector2 Size
    {
        get => base.Size;
        set
        {
            base.Size = value;
            if (!IsHorizontal) (Content as Flow)?.Offer(new(value.X, 0), maxWidth: value.X);
        }
    }

    /// <summary>The places of the finger during the present press.</summary>
    private readonly List<(double Time, float Place)> trail = [];
    private Motion? motion;
    private float shownOffset;

    /// <summary>The offset at which the last <see cref="ScrollTo"/> ends. A glide after a push doesn't change it.</summary>
    private float goal;

    /// <summary>The point of the content that the finger holds.</summary>
    private float grip;

    /// <summary>The sum of all shifts (<see cref="Shift"/>) during the present motion.</summary>
    private float drift;
    private bool isHeld;

    public ScrollView(Node content)
    {
        HidesOverflow = true;
        Content = Add(content);
        Content.Pivot = TopLeft;
        Add(new SoftEdges(this));
    }

    /// <summary>Scrolls smoothly to an offset.</summary>
    public void ScrollTo(float to, double seconds = 0.3)
    {
        goal = Math.Clamp(to, 0, End);
        var from = Offset;
        var stop = RoundToStep(to);
        var isEnd = stop >= End;
        var isStart = stop <= 0;
        // The target already contains the drift, which Run adds again.
        Run(seconds, t => float.Lerp(from, Target() - drift, (float)t), AutoEase.QuadOut);

        // In a long list, rows that are measured on the way may change the end and shift the goal.
        float Target()
        {
            if (isStart) return 0;
            if (isEnd) return End;
            return Step > 0 ? stop : goal;
        }
    }

    // A finger that comes down on moving content takes hold of it at once.
    protected internal override bool Drags(Touch touch) =>
        (End > 0 || AlwaysGivesWay)
        && (touch.HasMovedAlong(vertical: !IsHorizontal) || (touch.Way == Vector2.Zero && motion is { IsRunning: true }));

    protected internal override void PressBegins(Touch touch)
    {
        motion?.Stop();
        isHeld = true;
        grip = shownOffset + Along(touch.Place);
        trail.Clear();
    }

    protected internal override void PressMoves(Touch touch)
    {
        if (!isHeld || (End <= 0 && !AlwaysGivesWay)) return;
        var place = Along(touch.Place);
        trail.Add((Clock.Now, place));
        Show(GiveWay(grip - place));
    }

    protected internal override void PressEnds(Touch touch)
    {
        if (!isHeld) return;
        isHeld = false;
        // A push is as fast as the finger was in its last 0.1 seconds.
        trail.RemoveAll(point => point.Time < Clock.Now - 0.1);
        RunOut(Math.Clamp(SpeedOfTrail(), -MaxSpeed, MaxSpeed));
    }

    protected internal override void PressBreaks()
    {
        if (!isHeld) return;
        isHeld = false;
        if (IsOnStage) RunOut(speed: 0);
    }

    protected internal override bool Take(Wheel wheel)
    {
        var turn = Along(wheel.Turn);
        if (End <= 0 || turn == 0) return false;
        if (motion is not { IsRunning: true }) goal = Offset;
        ScrollTo(goal + turn * WheelStep, 0.2);
        return true;
    }

    protected internal override bool Take(KeyPress key)
    {
        if (End <= 0) return false;
        float? to = key.Key switch
        {
            Key.PageUp => Offset - Along(Size) * 0.9f,
            Key.PageDown => Offset + Along(Size) * 0.9f,
            Key.Home => 0,
            Key.End => End,
            _ => null,
        };
        if (to is null) return false;
        ScrollTo(to.Value);
        return true;
    }

    protected internal override void Reveal(Control inside)
    {
        var from = Along(ToLocal(inside.ToSurface(Vector2.Zero)));
        var to = Along(ToLocal(inside.ToSurface(inside.Size)));
        var margin = (Along(Size) - (to - from)) / 4;
        if (from < 0) ScrollTo(Offset + from - margin);
        else if (to > Along(Size)) ScrollTo(Offset + to - Along(Size) + margin);
    }

    /// <summary>Called when the content has moved.</summary>
    protected virtual void Moved()
    {
    }

    /// <summary>
    /// Keeps everything visible in place, and moving as before, when content above or to the left of it has grown by this length.
    /// </summary>
    private protected void Shift(float by)
    {
        shownOffset += by;
        grip += by;
        goal += by;
        drift += by;
        Content.Place = IsHorizontal ? new(-shownOffset, 0) : new(0, -shownOffset);
    }

    /// <summary>Scrolls back if the content has become shorter.</summary>
    private protected void KeepInside()
    {
        if (shownOffset != Offset) Show(Offset);
    }

    protected override void Paint(Painter painter)
    {
        KeepInside();
        base.Paint(painter);
        if (End > 0) SoftEdges.Begin(painter);
    }

    private void Show(float at)
    {
        shownOffset = at;
        Content.Place = IsHorizontal ? new(-at, 0) : new(0, -at);
        Moved();
        Scrolled?.Invoke();
    }

    private float Along(Vector2 vector) => IsHorizontal ? vector.X : vector.Y;

    /// <summary>
    /// Returns the offset while the finger pulls. Beyond an end, the content follows at 0.6 of the finger's speed, and then less and less.
    /// </summary>
    private float GiveWay(float wanted)
    {
        var inside = Math.Clamp(wanted, 0, End);
        var beyond = wanted - inside;
        return inside + beyond / (1 + MathF.Abs(beyond) / (Along(Size) * 0.4f)) * 0.6f;
    }

    private float SpeedOfTrail()
    {
        if (trail.Count < 2) return 0;
        var seconds = Math.Max(Clock.Now - trail[0].Time, Clock.Frame);
        return (float)((trail[0].Place - trail[^1].Place) / seconds);
    }

    /// <summary>Lets the content run on after the finger has gone.</summary>
    private void RunOut(float speed)
    {
        var from = shownOffset;
        var inside = Math.Clamp(from, 0, End);
        if (from != inside)
        {
            Spring(inside, speed);
            return;
        }
        if (Step > 0)
        {
            var stop = Math.Clamp(RoundToStep(from + speed * Glide), 0, End);
            if (MathF.Abs(stop - from) >= 1) ScrollTo(stop);
            return;
        }

        // The speed falls until it is hardly visible, or until the content reaches an end and springs back from there.
        if (MathF.Abs(speed) < MinSpeed) return;
        var distance = speed * Glide;
        var seconds = Glide * MathF.Log(MathF.Abs(speed) / MinSpeed);
        var distanceToEnd = (speed > 0 ? End : 0) - from;
        var shareToEnd = distanceToEnd / distance;
        if (shareToEnd < 1)
        {
            var secondsToEnd = -Glide * MathF.Log(1 - shareToEnd);
            seconds = Math.Min(seconds, secondsToEnd);
        }
        Run(seconds, t => from + distance * (1 - MathF.Exp(-(float)t * seconds / Glide)));
        motion?.Then(() =>
        {
            var lastSpeed = speed * MathF.Exp(-seconds / Glide);
            if (shownOffset < 1) Spring(0, lastSpeed);
            else if (shownOffset > End - 1) Spring(End, lastSpeed);
        });
    }

    private float RoundToStep(float to) => Step > 0 ? MathF.Round(to / Step) * Step : to;

    /// <summary>Pulls the content back to an end like a spring that doesn't swing.</summary>
    private void Spring(float end, float speed)
    {
        var away = shownOffset - end;
        const float seconds = 0.7f;
        Run(seconds, t =>
        {
            if (t >= 1) return end;
            var time = (float)t * seconds;
            return end + (away + (speed + Stiffness * away) * time) * MathF.Exp(-Stiffness * time);
        });
    }

    private void Run(double seconds, Func<double, float> place, Easer? ease = null)
    {
        motion?.Stop();
        drift = 0;
        motion = Clock.Change(seconds, t => Show(place(t) + drift), ease ?? AutoEase.Linear, Life);
    }
}
