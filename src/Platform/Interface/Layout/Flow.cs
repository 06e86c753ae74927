using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// What <see cref="Column"/> and <see cref="Row"/> share. It is as large as its children need, unless it is given a width or a
/// height; hidden children take no room. Where the width is known, labels inside keep within it by themselves.
/// </summary>
public abstract class Flow : Node
{
    /// <summary>Between one child and the next.</summary>
    public float Spacing { get; set => Reset(ref field, value); }

    public Edges Padding { get; set => Reset(ref field, value); }

    /// <summary>Where children stand that leave some width free.</summary>
    public Align Align { get; set => Reset(ref field, value); }

    /// <summary>Where children stand that leave some height free.</summary>
    public Gravity Gravity { get; set => Reset(ref field, value); }

    /// <summary>It grows no wider than this; 0: as wide as it likes.</summary>
    public float Widest { get; set => Reset(ref field, value); }

    /// <summary>It is at least so large.</summary>
    public Vector2 Least { get; set => Reset(ref field, value); }

    /// <summary>A picture cut in nine that lies behind the children and their padding.</summary>
    public Picture? Ground { get; set => Set(ref field, value); }

    /// <summary>A plain colour that lies there, with corners of <see cref="Node.Corner"/>.</summary>
    public Colour Fill { get; set => Set(ref field, value); }

    /// <summary>The line round that colour.</summary>
    public Colour Border { get; set => Set(ref field, value); }

    public override float Width { set => Reset(ref given, given with { X = value }); }

    public override float Height { set => Reset(ref given, given with { Y = value }); }

    /// <summary>A part that is set to 0 follows the children.</summary>
    public override Vector2 Size
    {
        get
        {
            Settle();
            return size;
        }
        set => Reset(ref given, value);
    }

    private (Vector2 Size, float Widest) offer;
    private Vector2 given;
    private Vector2 size;
    private bool isSettled;
    private bool isSettling;

    private protected Flow(float spacing, IEnumerable<Node?> children)
    {
        Spacing = spacing;
        Put(children);
    }

    /// <summary>Adds several children. A null among them is passed over: <c>isRich ? button : null</c>.</summary>
    public void Put(params IEnumerable<Node?> children)
    {
        foreach (var child in children)
            if (child is not null) Add(child);
    }

    /// <summary>Removes for good all children that do not float, and puts others in their place.</summary>
    public void Refill(params IEnumerable<Node?> children)
    {
        foreach (var child in Children.Where(child => !child.Floats).ToList()) child.Remove();
        Put(children);
    }

    protected internal override void Offer(Vector2 size, float widest) => Reset(ref offer, (size, widest));

    protected override void ChildResized()
    {
        if (isSettling) return;
        isSettled = false;
        Resized();
    }

    protected override bool HidesAll() => Fill.Alpha == 255 && Corner == 0;

    protected override void Paint(Painter painter)
    {
        if (Ground is { } ground) Panel.Draw(painter, ground, Size);
        var corner = Math.Min(Corner, Math.Min(Width, Height) / 2);
        if (Fill.Alpha > 0) painter.DrawBox(Fill, default, Size, corner);
        if (Border.Alpha > 0) painter.Aim().DrawRoundRect(0, 0, Width, Height, corner, corner, painter.Line(Border, 4));
    }

    /// <summary>Gives the children their sizes.</summary>
    /// <param name="room">What there is inside the padding; a part that is 0 follows the children.</param>
    /// <param name="widest">What they should keep within; 0: nothing.</param>
    /// <returns>What they need together.</returns>
    private protected abstract Vector2 Measure(List<Node> children, Vector2 room, float widest);

    /// <summary>Gives the children their places, by <see cref="Stand"/>.</summary>
    private protected abstract void Arrange(List<Node> children, Vector2 room, Vector2 needed);

    /// <summary>Where a thing begins that leaves so much of its room free.</summary>
    private protected Vector2 Aligned(Vector2 free) => free * new Vector2(
        Align switch { Align.Left => 0, Align.Right => 1, _ => 0.5f },
        Gravity switch { Gravity.Top => 0, Gravity.Bottom => 1, _ => 0.5f });

    private protected void Stand(Node child, Vector2 corner) =>
        child.Place = new Vector2(Padding.Left, Padding.Top) + corner + child.Pivot * child.Size - child.Anchor * size;

    private protected float Gaps(int count) => Spacing * Math.Max(0, count - 1);

    private protected void Reset<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        Set(ref field, value);
        ChildResized();
    }

    private void Settle()
    {
        if (isSettling) return;
        // What holds this one has a say in its width.
        (Parent as Flow)?.Settle();
        if (isSettled) return;
        isSettling = true;
        var outer = new Vector2(offer.Size.X > 0 ? offer.Size.X : given.X, offer.Size.Y > 0 ? offer.Size.Y : given.Y);
        var widest = outer.X > 0 ? outer.X
            : Widest > 0 && offer.Widest > 0 ? Math.Min(Widest, offer.Widest) : Math.Max(Widest, offer.Widest);
        var children = Children.Where(child => child is { IsVisible: true, Floats: false }).ToList();
        var needed = Measure(children, new(Inside(outer.X, Padding.Sum.X), Inside(outer.Y, Padding.Sum.Y)), Inside(widest, Padding.Sum.X));
        var own = Vector2.Max(needed + Padding.Sum, Least);
        size = new(outer.X > 0 ? outer.X : own.X, outer.Y > 0 ? outer.Y : own.Y);
        Arrange(children, size - Padding.Sum, needed);
        isSettled = true;
        isSettling = false;

        static float Inside(float length, float padding) => length > 0 ? Math.Max(1, length - padding) : 0;
    }
}
