using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// The base of <see cref="Column"/> and <see cref="Row"/>. A flow is as large as its children need, unless it is given a width or a
/// height. Hidden children take no room. If the width is known, the labels inside stay within it.
/// </summary>
public abstract class Flow : Node
{
    /// <summary>The distance between two children.</summary>
    public float Spacing { get; set => SetForLayout(ref field, value); }

    public Edges Padding { get; set => SetForLayout(ref field, value); }

    /// <summary>The alignment of children that are narrower than the flow.</summary>
    public Align Align { get; set => SetForLayout(ref field, value); }

    /// <summary>The alignment of children that are shorter than the flow.</summary>
    public Gravity Gravity { get; set => SetForLayout(ref field, value); }

    /// <summary>The maximum width of the flow; 0 for no limit.</summary>
    public float MaxWidth { get; set => SetForLayout(ref field, value); }

    public Vector2 MinSize { get; set => SetForLayout(ref field, value); }

    /// <summary>A picture, cut in nine, behind the children and their padding.</summary>
    public Picture? Ground { get; set => Set(ref field, value); }

    /// <summary>A plain colour behind the children, with corners of <see cref="Node.Corner"/>.</summary>
    public Colour Fill { get; set => Set(ref field, value); }

    /// <summary>The colour of a line around the edge.</summary>
    public Colour Border { get; set => Set(ref field, value); }

    public override float Width { set => SetForLayout(ref given, given with { X = value }); }

    public override float Height { set => SetForLayout(ref given, given with { Y = value }); }

    /// <summary>A width or height that is set to 0 follows the children.</summary>
    public override Vector2 Size
    {
        get
        {
            UpdateLayout();
            return size;
        }
        set => SetForLayout(ref given, value);
    }

    private (Vector2 Size, float MaxWidth) parentOffer;
    private Vector2 given;
    private Vector2 size;
    private bool isLaidOut;
    private bool isLayingOut;

    private protected Flow(float spacing, IEnumerable<Node?> children)
    {
        Spacing = spacing;
        Put(children);
    }

    /// <summary>Adds the children that aren't null, so a call may contain <c>isRich ? button : null</c>.</summary>
    public void Put(params IEnumerable<Node?> children)
    {
        foreach (var child in children)
            if (child is not null) Add(child);
    }

    /// <summary>Replaces all children except the floating ones. The old children can't be added again.</summary>
    public void Refill(params IEnumerable<Node?> children)
    {
        foreach (var child in Children.Where(child => !child.Floats).ToList()) child.Remove();
        Put(children);
    }

    protected internal override void Offer(Vector2 size, float maxWidth) => SetForLayout(ref parentOffer, (size, maxWidth));

    protected override void ChildResized()
    {
        if (isLayingOut) return;
        isLaidOut = false;
        Resized();
    }

    protected override bool HidesAll() => Fill.Alpha == 255 && Corner == 0;

    protected override void Paint(Painter painter)
    {
        if (Ground is { } ground) Panel.Draw(painter, ground, Size);
        var corner = Math.Min(Corner, Math.Min(Width, Height) / 2);
        if (Fill.Alpha > 0) painter.DrawBox(Fill, default, Size, corner);
        if (Border.Alpha > 0) painter.LocalCanvas().DrawRoundRect(0, 0, Width, Height, corner, corner, painter.LinePaint(Border, 4));
    }

    /// <summary>Sets the sizes of the children.</summary>
    /// <param name="room">The size inside the padding. A width or height of 0 follows the children.</param>
    /// <param name="maxWidth">The width that the children should keep within; 0 for no limit.</param>
    /// <returns>The size that the children need together.</returns>
    private protected abstract Vector2 Measure(List<Node> children, Vector2 room, float maxWidth);

    /// <summary>Sets the places of the children, by <see cref="PutAt"/>.</summary>
    private protected abstract void Arrange(List<Node> children, Vector2 room, Vector2 needed);

    /// <summary>Returns the upper left corner of a thing within its room.</summary>
    /// <param name="free">The size of the room minus that of the thing.</param>
    private protected Vector2 Aligned(Vector2 free) => free * new Vector2(
        Align switch { Align.Left => 0, Align.Right => 1, _ => 0.5f },
        Gravity switch { Gravity.Top => 0, Gravity.Bottom => 1, _ => 0.5f });

    private protected void PutAt(Node child, Vector2 corner) =>
        child.Place = new Vector2(Padding.Left, Padding.Top) + corner + child.Pivot * child.Size - child.Anchor * size;

    private protected float Gaps(int count) => Spacing * Math.Max(0, count - 1);

    /// <summary>Sets a property on which the layout depends.</summary>
    private protected void SetForLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        Set(ref field, value);
        // The layout is out of date, as after a change of a child.
        ChildResized();
    }

    private void UpdateLayout()
    {
        if (isLayingOut) return;
        // The flow around this one may give it another width.
        (Parent as Flow)?.UpdateLayout();
        if (isLaidOut) return;
        isLayingOut = true;
        // A width or height of 0 follows the children.
        var fixedSize = new Vector2(
            parentOffer.Size.X > 0 ? parentOffer.Size.X : given.X,
            parentOffer.Size.Y > 0 ? parentOffer.Size.Y : given.Y);
        var maxWidth = fixedSize.X > 0 ? fixedSize.X : SmallerLimit(MaxWidth, parentOffer.MaxWidth);
        var children = Children.Where(child => child is { IsVisible: true, Floats: false }).ToList();
        var room = new Vector2(WithoutPadding(fixedSize.X, Padding.Sum.X), WithoutPadding(fixedSize.Y, Padding.Sum.Y));
        var needed = Measure(children, room, WithoutPadding(maxWidth, Padding.Sum.X));
        var ownSize = Vector2.Max(needed + Padding.Sum, MinSize);
        size = new(fixedSize.X > 0 ? fixedSize.X : ownSize.X, fixedSize.Y > 0 ? fixedSize.Y : ownSize.Y);
        Arrange(children, size - Padding.Sum, needed);

        isLaidOut = true;
        isLayingOut = false;

        // 0 is no limit.
        static float SmallerLimit(float one, float other) => one > 0 && other > 0 ? Math.Min(one, other) : Math.Max(one, other);

        // At least 1, because 0 is no limit.
        static float WithoutPadding(float length, float padding) => length > 0 ? Math.Max(1, length - padding) : 0;
    }
}
