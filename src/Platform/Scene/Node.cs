using System.Numerics;
using Dornapel.Platform.Time;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A thing on the stage. Lengths are surface units, y grows downward. Inside a node, (0, 0) is its upper left corner; its
/// <see cref="Place"/> says where its <see cref="Pivot"/> lies in the parent, and it turns and grows about that point.
/// </summary>
public partial class Node
{
    public string Name { get; init; } = "";

    public Node? Parent { get; private set; }

    /// <summary>In the order in which they are drawn.</summary>
    public virtual IReadOnlyList<Node> Children => children;

    /// <summary>Among brothers and sisters the higher order lies in front; of equals, the one that was added later.</summary>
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

    public Vector2 Place { get; set => Move(ref field, value); }

    /// <summary>
    /// The point of the parent, as a share of its size, from which <see cref="Place"/> is counted: the upper left corner at first.
    /// </summary>
    public Vector2 Anchor { get; set => Move(ref field, value); }

    /// <summary>The point of this node, as a share of its size, that lies on its place: the middle at first.</summary>
    public Vector2 Pivot { get; set => Shift(ref field, value); } = new(0.5f, 0.5f);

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

    /// <summary>In a column it is as wide as the column; in a row it takes the width that the others leave.</summary>
    public bool FillsWidth { get; set => Shift(ref field, value); }

    /// <summary>In a row it is as high as the row; in a column it takes the height that the others leave.</summary>
    public bool FillsHeight { get; set => Shift(ref field, value); }

    /// <summary>A column or row leaves it at its own place and gives it no room: for badges, glows and the like.</summary>
    public bool Floats { get; set => Shift(ref field, value); }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Turn { get; set => Move(ref field, value); }

    /// <summary>Width and height as multiples of what they are at rest; a negative width mirrors.</summary>
    public Vector2 Stretch { get; set => Move(ref field, value); } = Vector2.One;

    /// <summary>Sets both parts of <see cref="Stretch"/>.</summary>
    public float Scale { get => Stretch.Y; set => Stretch = new(value); }

    /// <summary>From 0 to 1; it fades the children too.</summary>
    public float Opacity { get; set => Move(ref field, value); } = 1;

    public bool IsVisible
    {
        get;
        set
        {
            if (value && !field) ShownAt = Top.ownClock?.Now ?? ShownAt;
            Shift(ref field, value);
        }
    } = true;

    /// <summary>Cuts off what would be drawn outside this node's size, with round corners of <see cref="Corner"/>.</summary>
    public bool Clips { get; set => Set(ref field, value); }

    public float Corner { get; set => Set(ref field, value); }

    /// <summary>
    /// Draws the node and its children once and keeps the picture until something in them changes: for backdrops, boards and
    /// whatever else stands still. It needs a size; what reaches far beyond that is cut off.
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

    /// <summary>The clock of this node's motions. A node that names none uses its parent's.</summary>
    public Clock Clock
    {
        get => ownClock ?? Parent?.Clock ?? lastClock
            ?? throw new InvalidOperationException($"{this} has no clock yet: add it to the stage before it moves.");
        set => ownClock = value;
    }

    /// <summary>Whether it stands where time passes, so that it can move.</summary>
    public bool IsOnStage => ownClock is not null || Parent is { IsOnStage: true };

    /// <summary>What belongs to this ends when the node is removed.</summary>
    public Life Life { get; private set; } = new();

    /// <summary>When it was last added to the stage or made visible.</summary>
    internal double ShownAt { get; private set; } = double.NegativeInfinity;

    /// <summary>What holds this node is as large as this node's children.</summary>
    internal bool TellsOfChildren { get; set; }

    /// <summary>Moved aside for a moment by a shake; <see cref="Place"/> keeps the true value.</summary>
    internal Vector2 Jolt { get; set => Move(ref field, value); }

    private Node Top => Parent?.Top ?? this;

    private static readonly int WaysOfMoving = Enum.GetValues<Moving>().Length;

    private readonly List<Node> children = [];
    private readonly NodeMotion?[] movers = new NodeMotion?[WaysOfMoving];
    private Clock? ownClock;
    private Clock? lastClock;
    private Still? still;

    /// <summary>Puts a node into this one. Its place now counts from here.</summary>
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

    /// <summary>Takes a node over from wherever it is, so that it stays where it is on the surface, with the same size and turn.</summary>
    public T Adopt<T>(T child) where T : Node
    {
        var pivot = child.ToSurface(child.Pivot * child.Size);
        var matrix = child.MatrixToSurface();
        Add(child);
        if (!Matrix3x2.Invert(MatrixToSurface(), out var inward)) return child;
        matrix *= inward;
        var mirrored = child.Stretch.X < 0 ? -1 : 1;
        var width = mirrored * MathF.Sqrt(matrix.M11 * matrix.M11 + matrix.M12 * matrix.M12);
        child.Place = Vector2.Transform(pivot, inward) - child.Anchor * Size;
        if (width == 0) return child;
        child.Turn = -MathF.Atan2(mirrored * matrix.M12, mirrored * matrix.M11) * 180 / MathF.PI;
        child.Stretch = new(width, matrix.GetDeterminant() / width);
        return child;
    }

    /// <summary>Takes the node off the stage for good, with its children, and ends all that belongs to it.</summary>
    public void Remove()
    {
        // What comes too late for it, such as the end of a flight, may still ask it to move: nothing happens then.
        if (IsOnStage) lastClock = Clock;
        Detach();
        End();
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

    /// <summary>Where a point of the surface lies in this node. A node scaled to nothing has no points: far away, then.</summary>
    public Vector2 ToLocal(Vector2 surface) =>
        Matrix3x2.Invert(MatrixToSurface(), out var inward) ? Vector2.Transform(surface, inward) : new(float.NegativeInfinity);

    /// <summary>Whether a point of the surface lies on this node.</summary>
    public virtual bool Covers(Vector2 surface)
    {
        var point = ToLocal(surface);
        return point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;
    }

    public NodeMotion MoveTo(float x, float y, double seconds, Easer? ease = null) => Begin().MoveTo(x, y, seconds, ease);

    public NodeMotion Grow(float scale, double seconds, Easer? ease = null) => Begin().Grow(scale, seconds, ease);

    public NodeMotion Shrink(float scale, double seconds, Easer? ease = null) => Begin().Shrink(scale, seconds, ease);

    public NodeMotion RotateTo(float degrees, double seconds, Easer? ease = null) => Begin().RotateTo(degrees, seconds, ease);

    public NodeMotion FadeTo(float opacity, double seconds, Easer? ease = null) => Begin().FadeTo(opacity, seconds, ease);

    public NodeMotion FadeIn(double seconds, Easer? ease = null) => FadeTo(1, seconds, ease);

    public NodeMotion FadeOut(double seconds, Easer? ease = null) => FadeTo(0, seconds, ease);

    /// <summary>Starts a sentence of motions; the shorter forms (<see cref="MoveTo"/>, <see cref="Grow"/> …) do it by themselves.</summary>
    /// <param name="clock">Another than the node's own.</param>
    public NodeMotion Begin(Clock? clock = null) => new(this, clock ?? Clock);

    /// <summary>Itself and all that lies within it, each before its children.</summary>
    public IEnumerable<Node> Tree() => Children.SelectMany(child => child.Tree()).Prepend(this);

    /// <summary>Its <see cref="Tree"/> without what is hidden.</summary>
    public IEnumerable<Node> VisibleTree() => IsVisible ? Children.SelectMany(child => child.VisibleTree()).Prepend(this) : [];

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} \"{Name}\"" : GetType().Name;

    /// <summary>A column or row says what room this node has. A part that is 0 is left to the node.</summary>
    /// <param name="size">What it has to fill.</param>
    /// <param name="widest">What it should keep within, if it can.</param>
    protected internal virtual void Offer(Vector2 size, float widest) =>
        Size = new(size.X > 0 ? size.X : Width, size.Y > 0 ? size.Y : Height);

    /// <summary>A child has come, gone, or needs other room.</summary>
    protected virtual void ChildResized()
    {
        if (TellsOfChildren) Resized();
    }

    /// <summary>Says that this node needs other room than before.</summary>
    protected void Resized() => Parent?.ChildResized();

    /// <summary>Says that this node will look different when it is drawn next.</summary>
    protected void Changed()
    {
        for (var node = this; node is not null; node = node.Parent) node.still?.Spoil();
    }

    /// <summary>Sets a property that changes how this node looks.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Changed();
    }

    // What stands elsewhere or fades looks different to its parent, not by itself.
    private void Move<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Parent?.Changed();
    }

    // What moves its neighbours in a column or row.
    private void Shift<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        Move(ref field, value);
        Resized();
    }

    /// <summary>A newer motion takes over from an older one, and an older one never takes back.</summary>
    internal bool Claim(Moving what, NodeMotion motion)
    {
        ref var mover = ref movers[(int)what];
        if (mover is not null && mover.Number > motion.Number) return false;
        mover = motion;
        return true;
    }

    internal long NextMotion { get; set; }

    internal bool IsMovedBy(Moving what, NodeMotion motion) => movers[(int)what] == motion;

    /// <summary>Ends all that belongs to the node and puts it back into its first pose, as if it were new.</summary>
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
        var place = children.Count;
        while (place > 0 && children[place - 1].Order > child.Order) place--;
        children.Insert(place, child);
    }

    private void End()
    {
        Life.End();
        still?.Dispose();
        // The end of one child may take another away.
        foreach (var child in children.ToArray()) child.End();
    }

    private Matrix3x2 Matrix()
    {
        // The parent comes first: asked for its size, a column or row puts its children in their places.
        var place = Anchor * (Parent?.Size ?? default) + Place + Jolt;
        var pivot = Pivot * Size;
        if (Turn == 0) return new(Stretch.X, 0, 0, Stretch.Y, place.X - pivot.X * Stretch.X, place.Y - pivot.Y * Stretch.Y);
        var (sin, cos) = MathF.SinCos(-Turn * MathF.PI / 180);
        var matrix = new Matrix3x2(Stretch.X * cos, Stretch.X * sin, -Stretch.Y * sin, Stretch.Y * cos, 0, 0);
        matrix.Translation = place - Vector2.Transform(pivot, matrix);
        return matrix;
    }

    // From the outside in, as columns and rows settle.
    internal Matrix3x2 MatrixToSurface() => Parent?.MatrixToSurface() is { } outer ? Matrix() * outer : Matrix();
}
