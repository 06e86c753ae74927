using System.Numerics;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A node on the stage. Lengths are in surface units, and y grows downward. Inside a node, (0, 0) is its upper left corner. The node's
/// <see cref="Pivot"/> lies at its <see cref="Place"/> in the parent, and the node turns and scales about that point.
/// </summary>
public partial class Node
{
    /// <summary>For <see cref="Pivot"/> and <see cref="Anchor"/>.</summary>
    public static readonly Vector2 TopLeft = Vector2.Zero;

    public string Name { get; init; } = "";

    public Node? Parent { get; private set; }

    /// <summary>The children in the order in which they are drawn.</summary>
    public virtual IReadOnlyList<Node> Children => children;

    /// <summary>
    /// The order among siblings. A higher order is in front. If two are equal, the node that was added later is in front.
    /// </summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            if (Parent is not { } parent) return;
            parent.children.Remove(this);
            parent.Insert(this);
        }
    }

    public float X { get => Place.X; set => Place = Place with { X = value }; }

    public float Y { get => Place.Y; set => Place = Place with { Y = value }; }

    public Vector2 Place { get; set => SetInParent(ref field, value); }

    /// <summary>
    /// The point of the parent from which <see cref="Place"/> is measured, as a share of its size. By default the upper left corner.
    /// </summary>
    public Vector2 Anchor { get; set => SetInParent(ref field, value); }

    /// <summary>The point of this node that lies at its place, as a share of its size. By default the middle.</summary>
    public Vector2 Pivot { get; set => SetInLayout(ref field, value); } = new(0.5f, 0.5f);

    public virtual float Width { get => Size.X; set => Size = Size with { X = value }; }

    public virtual float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    public virtual Vector2 Size
    {
        get;
        set
        {
            if (field == value) return;
            Set(ref field, value);
            Resized();
        }
    }

    /// <summary>Whether the node is as wide as its column, or takes the width that is left in its row.</summary>
    public bool FillsWidth { get; set => SetInLayout(ref field, value); }

    /// <summary>Whether the node is as high as its row, or takes the height that is left in its column.</summary>
    public bool FillsHeight { get; set => SetInLayout(ref field, value); }

    /// <summary>Whether a column or row ignores the node, as for badges and glows. It then keeps its own place and takes no room.</summary>
    public bool Floats { get; set => SetInLayout(ref field, value); }

    /// <summary>The angle in degrees, counter-clockwise.</summary>
    public float Turn { get; set => SetInParent(ref field, value); }

    /// <summary>The scale of the width and the height. A negative width mirrors.</summary>
    public Vector2 Stretch { get; set => SetInParent(ref field, value); } = Vector2.One;

    /// <summary>Sets both parts of <see cref="Stretch"/>. Returns the height's part, because a mirrored width is negative.</summary>
    public float Scale { get => Stretch.Y; set => Stretch = new(value); }

    /// <summary>The opacity from 0 to 1, which also applies to the children.</summary>
    public float Opacity { get; set => SetInParent(ref field, value); } = 1;

    public bool IsVisible
    {
        get;
        set
        {
            if (value && !field) ShownAt = Top.ownClock?.Now ?? ShownAt;
            SetInLayout(ref field, value);
        }
    } = true;

    /// <summary>Whether anything outside this node's size is cut off, with corners rounded by <see cref="Corner"/>.</summary>
    public bool HidesOverflow { get; set => Set(ref field, value); }

    /// <summary>The radius of the round corners, in units.</summary>
    public float Corner { get; set => Set(ref field, value); }

    /// <summary>
    /// Whether the node and its children are drawn once, and cached until something in them changes. Use it for backdrops, boards and other
    /// things that rarely change. The node needs a size, and anything far outside it is cut off.
    /// </summary>
    public bool IsStill
    {
        get => still is not null;
        set
        {
            if (value == IsStill) return;
            still?.Dispose();
            still = value ? new Still() : null;
        }
    }

    /// <summary>The clock of this node's motions. By default that of its parent.</summary>
    public Clock Clock
    {
        get => ownClock ?? Parent?.Clock ?? lastClock
            ?? throw new InvalidOperationException($"{this} has no clock yet: add it to the stage before it moves.");
        set => ownClock = value;
    }

    /// <summary>Whether the node has a clock, so that it can move.</summary>
    public bool IsOnStage => ownClock is not null || Parent is { IsOnStage: true };

    /// <summary>The life of the node. It ends when the node is removed.</summary>
    public Life Life { get; private set; } = new();

    /// <summary>The time at which the node was last added to the stage or made visible.</summary>
    internal double ShownAt { get; private set; } = double.NegativeInfinity;

    /// <summary>Whether the parent's layout depends on the size of this node's children.</summary>
    internal bool TellsOfChildren { get; set; }

    /// <summary>A short displacement by a shake, on top of <see cref="Place"/>.</summary>
    internal Vector2 Jolt { get; set => SetInParent(ref field, value); }

    private Node Top => Parent?.Top ?? this;

    private static readonly int WaysOfMoving = Enum.GetValues<Moving>().Length;

    private readonly List<Node> children = [];
    private readonly NodeMotion?[] newestMotions = new NodeMotion?[WaysOfMoving];
    private Clock? ownClock;
    private Clock? lastClock;
    private Still? still;

    /// <summary>Adds a child, and removes it from its old parent. Its place now counts from this node.</summary>
    public T Add<T>(T child) where T : Node
    {
        for (Node? node = this; node is not null; node = node.Parent)
            if (node == child) throw new InvalidOperationException($"{child} can't be put into itself.");
        if (child.Life.HasEnded)
            throw new InvalidOperationException($"{child} was removed for good: make a new one, or keep copies in a pool.");
        child.Detach();
        child.Parent = this;
        child.ShownAt = Top.ownClock?.Now ?? child.ShownAt;
        Insert(child);
        Changed();
        ChildResized();
        return child;
    }

    /// <summary>Adds a child without changing its position, size and angle on the surface.</summary>
    public T Adopt<T>(T child) where T : Node
    {
        var pivot = child.ToSurface(child.Pivot * child.Size);
        var matrix = child.MatrixToSurface();
        Add(child);
        if (!Matrix3x2.Invert(MatrixToSurface(), out var fromSurface)) return child;
        child.Place = Vector2.Transform(pivot, fromSurface) - child.Anchor * Size;

        // Reads the scale and the angle from the matrix.
        matrix *= fromSurface;
        var sign = child.Stretch.X < 0 ? -1 : 1;
        var width = sign * MathF.Sqrt(matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12);
        if (width == 0) return child;
        child.Turn = -MathF.Atan2(sign * matrix.M12, sign * matrix.M11) * 180 / MathF.PI;
        child.Stretch = new(width, matrix.GetDeterminant() / width);
        return child;
    }

    /// <summary>Removes the node and its children for good, and ends their lives.</summary>
    public void Remove()
    {
        // A late call, such as the end of a flight, may still start a motion. That has no effect, but needs a clock.
        if (IsOnStage) lastClock = Clock;
        Detach();
        EndLives();
    }

    /// <summary>Takes the node out of its parent. It stays alive and can be added again.</summary>
    public void Detach()
    {
        if (Parent is not { } parent) return;
        parent.children.Remove(this);
        Parent = null;
        parent.Changed();
        parent.ChildResized();
    }

    public Vector2 ToSurface(Vector2 point) => Vector2.Transform(point, MatrixToSurface());

    /// <summary>Converts a point of the surface to this node's units. If the node is scaled to nothing, the result is far away.</summary>
    public Vector2 ToLocal(Vector2 pointOnSurface) =>
        Matrix3x2.Invert(MatrixToSurface(), out var fromSurface)
            ? Vector2.Transform(pointOnSurface, fromSurface) : new(float.NegativeInfinity);

    /// <summary>Whether a point of the surface lies on this node.</summary>
    public virtual bool Covers(Vector2 pointOnSurface)
    {
        var point = ToLocal(pointOnSurface);
        return point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;
    }

    public NodeMotion MoveTo(float x, float y, double seconds, Easer? ease = null) => Begin().MoveTo(x, y, seconds, ease);

    public NodeMotion Grow(float scale, double seconds, Easer? ease = null) => Begin().Grow(scale, seconds, ease);

    public NodeMotion Shrink(float scale, double seconds, Easer? ease = null) => Begin().Shrink(scale, seconds, ease);

    public NodeMotion RotateTo(float degrees, double seconds, Easer? ease = null) => Begin().RotateTo(degrees, seconds, ease);

    public NodeMotion FadeTo(float opacity, double seconds, Easer? ease = null) => Begin().FadeTo(opacity, seconds, ease);

    public NodeMotion FadeIn(double seconds, Easer? ease = null) => FadeTo(1, seconds, ease);

    public NodeMotion FadeOut(double seconds, Easer? ease = null) => FadeTo(0, seconds, ease);

    /// <summary>Starts a chain of motions. The shorter forms, such as <see cref="MoveTo"/> and <see cref="Grow"/>, call it.</summary>
    /// <param name="clock">By default the node's own.</param>
    public NodeMotion Begin(Clock? clock = null) => new(this, clock ?? Clock);

    /// <summary>This node and all its descendants, parents before their children.</summary>
    public IEnumerable<Node> Tree() => Children.SelectMany(child => child.Tree()).Prepend(this);

    /// <summary>The same as <see cref="Tree"/>, without hidden nodes.</summary>
    public IEnumerable<Node> VisibleTree() => IsVisible ? Children.SelectMany(child => child.VisibleTree()).Prepend(this) : [];

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} \"{Name}\"" : GetType().Name;

    /// <summary>Called by a column or row to tell the node its size. If the width or height is 0, the node chooses it.</summary>
    /// <param name="size">The size to fill.</param>
    /// <param name="maxWidth">The width to stay within, if possible.</param>
    protected internal virtual void Offer(Vector2 size, float maxWidth) =>
        Size = new(size.X > 0 ? size.X : Width, size.Y > 0 ? size.Y : Height);

    /// <summary>Called when a child was added or removed, or needs a different amount of room.</summary>
    protected virtual void ChildResized()
    {
        if (TellsOfChildren) Resized();
    }

    /// <summary>Tells the parent that this node needs a different amount of room.</summary>
    protected void Resized() => Parent?.ChildResized();

    /// <summary>Marks the cached pictures that contain this node as outdated.</summary>
    protected void Changed()
    {
        for (var node = this; node is not null; node = node.Parent) node.still?.MarkOutdated();
    }

    /// <summary>Sets a property that changes the look of this node.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    // A new position or opacity changes the picture of the parent, not that of the node itself.
    private void SetInParent<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Parent?.Changed();
    }

    // Sets a property that also moves the neighbours in a column or row.
    private void SetInLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        SetInParent(ref field, value);
        Resized();
    }

    /// <summary>Lets a motion change a value. Returns false if a newer motion already changes it.</summary>
    internal bool Claim(Moving what, NodeMotion motion)
    {
        ref var newest = ref newestMotions[(int)what];
        if (newest is not null && newest.Number > motion.Number) return false;
        newest = motion;
        return true;
    }

    /// <summary>Newer motions have higher numbers.</summary>
    internal long NextMotionNumber { get; set; }

    internal bool IsMovedBy(Moving what, NodeMotion motion) => newestMotions[(int)what] == motion;

    /// <summary>Ends the node's life. Then resets the node, so that a pool can reuse it.</summary>
    internal void Renew()
    {
        Detach();
        Life.End();
        Life = new Life();
        Place = Vector2.Zero;
        Jolt = Vector2.Zero;
        Turn = 0;
        Stretch = Vector2.One;
        Opacity = 1;
        IsVisible = true;
    }

    private void Insert(Node child)
    {
        var index = children.Count;
        while (index > 0 && children[index - 1].Order > child.Order) index--;
        children.Insert(index, child);
    }

    /// <summary>Ends the lives of this node and everything in it.</summary>
    private void EndLives()
    {
        Life.End();
        still?.Dispose();
        // Use a copy, because the end of one child may remove another.
        foreach (var child in children.ToArray()) child.EndLives();
    }

    private Matrix3x2 Matrix()
    {
        // Ask for the parent's size first, because that makes a column or row position its children.
        var place = Anchor * (Parent?.Size ?? default) + Place + Jolt;
        var pivot = Pivot * Size;
        if (Turn == 0) return new(Stretch.X, 0, 0, Stretch.Y, place.X - pivot.X * Stretch.X, place.Y - pivot.Y * Stretch.Y);
        var (sin, cos) = MathF.SinCos(-Turn * MathF.PI / 180);
        var matrix = new Matrix3x2(Stretch.X * cos, Stretch.X * sin, -Stretch.Y * sin, Stretch.Y * cos, 0, 0);
        matrix.Translation = place - Vector2.Transform(pivot, matrix);
        return matrix;
    }

    // The parent's matrix is computed before this node's, because doing so lays out the columns and rows that place this node.
    internal Matrix3x2 MatrixToSurface() => Parent?.MatrixToSurface() is { } outer ? Matrix() * outer : Matrix();
}
