/*
 * Lays out the visible children in a table whose columns and rows are as large as the largest
 * child in each. Reading the size runs the whole layout: one pass measures, a second places the
 * children, and the sums become the size. The children's places are therefore brought up to date
 * by that read, and nothing is kept from one read to the next.
 */
using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Puts its children in columns and rows and is as large as they need. Hidden children take no room.</summary>
public class Grid : Node
{
    /// <summary>1 makes a column. A row has as many as there are children.</summary>
    public int Columns { get; init; } = 1;

    public Vector2 Gap { get; set => Set(ref field, value); }

    /// <summary>What is free around the children.</summary>
    public Vector2 Edge { get; set => Set(ref field, value); }

    /// <summary>Where a child stands that is narrower than its column.</summary>
    public Align Align { get; set => Set(ref field, value); }

    public override Vector2 Size
    {
        get
        {
            Arrange();
            return base.Size;
        }
        set => throw new InvalidOperationException($"{this} is as large as its children: change their size, the gap or the edge.");
    }

    private readonly List<float> widths = [];
    private readonly List<float> heights = [];

    public static Grid Column(float gap, Align align = Align.Middle) => new() { Gap = new(0, gap), Align = align };

    /// <summary>
    /// With so many columns, the division in Arrange puts each child in row 0.
    /// </summary>
    public static Grid Row(float gap) => new() { Columns = int.MaxValue, Gap = new(gap, 0) };

    protected override void ChildResized() => Resized();

    /// <summary>
    /// Ignores the offered room, because the size follows from the children alone and its setter
    /// throws.
    /// </summary>
    protected internal override void Offer(Vector2 size, float widest)
    {
    }

    private void Arrange()
    {
        widths.Clear();
        heights.Clear();
        var count = 0;
        foreach (var child in Children)
        {
            if (!child.IsVisible) continue;
            // Only visible children count, so a hidden one leaves no hole. With 3 columns, the
            // fifth visible child has count 4: row 1, column 1.
            var (row, column) = Math.DivRem(count++, Columns);
            if (column == widths.Count) widths.Add(0);
            if (row == heights.Count) heights.Add(0);
            var size = child.Size;
            widths[column] = Math.Max(widths[column], size.X);
            heights[row] = Math.Max(heights[row], size.Y);
        }
        count = 0;
        var place = Edge;
        foreach (var child in Children)
        {
            if (!child.IsVisible) continue;
            var (row, column) = Math.DivRem(count++, Columns);
            // Here place.Y is still the top of the row before, so adding that row's height and the
            // gap gives the new top.
            if (column == 0) place = new(Edge.X, row == 0 ? Edge.Y : place.Y + heights[row - 1] + Gap.Y);
            var size = child.Size;
            var free = new Vector2(widths[column], heights[row]) - size;
            // A child 60 wide in a column of 100 moves right by 0, 20 or 40 for left, middle or
            // right. Vertically it is centred in its row.
            free *= new Vector2(Align switch { Align.Left => 0, Align.Right => 1, _ => 0.5f }, 0.5f);
            // A node's place is where its pivot lies, so the pivot's share of the size is added to
            // the top left corner.
            child.Place = place + free + child.Pivot * size;
            place.X += widths[column] + Gap.X;
        }
        // Goes to the base property, as the setter here throws. Without visible children, only the
        // edges remain.
        base.Size = 2 * Edge + new Vector2(
            widths.Sum() + Gap.X * Math.Max(0, widths.Count - 1),
            heights.Sum() + Gap.Y * Math.Max(0, heights.Count - 1));
    }
}
