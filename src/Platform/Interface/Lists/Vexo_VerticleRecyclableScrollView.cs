using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A list of any length that has no more rows than can be seen. A row that leaves at one end comes back at the other with another item.
/// The height of a row is measured when it is filled, and estimated before.
/// </summary>
public class Vexo_VerticleRecyclableScrollView<TRow, TItem> : ScrollView where TRow : Node
{
    /// <summary>The index of a row that is free.</summary>
    private const int NoItem = -1;

    /// <summary>Raised when the rows have been put in their places again.</summary>
    public event Action? LaidOut;

    /// <summary>Set this again when anything in the list has changed, even if it is the same list.</summary>
    public IReadOnlyList<TItem> Items
    {
        get => items;
        set
        {
            var isAtEnd = Offset >= End - 1;
            var firstShown = cells.Where(row => row.Index >= 0).MinBy(row => row.Index);
            items = [.. value];
            foreach (var row in cells) row.Index = NoItem;
            lines.Count = (items.Length + ColoumnCount - 1) / ColoumnCount;
            if (StaysAtEnd && !isAtEnd && firstShown is not null)
            {
                var newIndex = Array.IndexOf(items, firstShown.Item);
                if (newIndex >= 0) Shift(TopOf(newIndex) - firstShown.Node.Y);
            }
            Empty?.IsVisible = items.Length == 0;
            if (StaysAtEnd && isAtEnd) jump = (Index: items.Length - 1, Alignment: 1);
            LayOut();
        }
    }

    /// <summary>The number of items side by side. More than 1 makes a grid.</summary>
    public int ColoumnCount { get; init; } = 1;

    /// <summary>
    /// For chats: the list shows its end, even when items are added. Once the player has scrolled back, the rows in view stay in place.
    /// </summary>
    public bool StaysAtEnd { get; init; }

    public Edges Padding { get; set; }

    /// <summary>A node above the first row. It scrolls with the rows.</summary>
    public Node? Header { get; init => field = value is null ? null : Content.Add(value); }

    /// <summary>A node in the middle that is shown while there are no items.</summary>
    public Node? Empty
    {
        get;
        set
        {
            field?.Remove();
            field = value;
            if (value is null) return;
            Add(value).Anchor = new(0.5f);
            value.IsVisible = items.Length == 0;
        }
    }

    /// <summary>The rows in use, from the top, with the indices of their items.</summary>
    public IEnumerable<(int Index, TRow Row)> Shown
    {
        get
        {
            // Reading the size lays the list out, if anything in it has changed.
            _ = Content.Size;
            return cells.Where(row => row.Index >= 0).OrderBy(row => row.Index).Select(row => (row.Index, row.Node));
        }
    }

    public override Vector2 Size
    {
        get => base.Size;
        set
        {
            if (value == base.Size) return;
            if (StaysAtEnd && Offset >= End - 1) jump = (Index: items.Length - 1, Alignment: 1);
            base.Size = value;
            LayOut();
        }
    }

    private ListSheet Sheet => (ListSheet)Content;

    /// <summary>The top of the first row within the content.</summary>
    private float Start => Padding.Top + (Header is { IsVisible: true } ? Header.Height + lines.Gap : 0);

    private readonly Func<TRow> make;
    private readonly Action<TRow, TItem> setCell;
    private readonly List<Slot> cells = [];
    private readonly LineTops lines;
    private TItem[] items = [];

    /// <summary>The item to which the next layout scrolls, as for <see cref="JumpTo"/>.</summary>
    private (int Index, float Alignment)? jump;
    private bool isLayingOut;

    /// <summary>Creates a list that fills the room left in its column.</summary>
    /// <param name="make">Makes one more row.</param>
    /// <param name="setCell">Shows an item in a row, whatever the row showed before.</param>
    public Vexo_VerticleRecyclableScrollView(float gap, Func<TRow> make, Action<TRow, TItem> setCell) : base(new ListSheet())
    {
        lines = new(gap);
        this.make = make;
        this.setCell = setCell;
        FillsWidth = true;
        FillsHeight = true;
        Sheet.LayOut = LayOut;
    }

    public Vexo_VerticleRecyclableScrollView(float width, float height, float gap, Func<TRow> make, Action<TRow, TItem> setCell)
        : this(gap, make, setCell)
    {
        Size = new(width, height);
        FillsWidth = false;
        FillsHeight = false;
    }

    /// <summary>The top of an item within the content.</summary>
    public float TopOf(int index) => Start + lines[index / ColoumnCount];

    /// <summary>Scrolls to an item at once, or as soon as the list has a size.</summary>
    /// <param name="alignment">0 aligns the item with the top of the view, 1 with the bottom.</param>
    public void JumpTo(int index, float alignment = 0.5f)
    {
        jump = (index, alignment);
        LayOut();
    }

    protected override void Moved() => LayOut();

    private void LayOut()
    {
        if (isLayingOut || Width <= 0 || Height <= 0) return;
        isLayingOut = true;
        var inner = Width - Padding.Sum.X;
        Empty?.Offer(default, inner);
        Header?.Offer(new(Header.FillsWidth ? inner : 0, 0), inner);
        Header?.Place = new Vector2((Width - Header.Width) / 2, Padding.Top) + Header.Pivot * Header.Size;
        SetViewHeight();

        // Measuring new lines can move the end of the list, so this is repeated until the end stays the same.
        var end = -1f;
        for (var tries = 0; tries < 6 && end != End; tries++)
        {
            end = End;
            KeepInside();
            if (jump is { } wanted && items.Length > 0)
                Offset = AlignedOffset(Math.Clamp(wanted.Index, 0, items.Length - 1), wanted.Alignment);
            CheckForListRecycle();
        }
        jump = null;

        foreach (var row in cells)
        {
            if (row.Index < 0 && row.Node.IsVisible) CancelPresses(row.Node);
            row.Node.IsVisible = row.Index >= 0;
            if (row.Index < 0) continue;
            var column = row.Index % ColoumnCount;
            row.Node.Place = new(Padding.Left + column * (inner + lines.Gap) / ColoumnCount, TopOf(row.Index));
        }
        isLayingOut = false;
        Sheet.IsStale = false;
        LaidOut?.Invoke();
    }

    /// <summary>Returns the offset at which an item is aligned, as for <see cref="JumpTo"/>.</summary>
    private float AlignedOffset(int index, float alignment) =>
        float.Lerp(TopOf(index) - Padding.Top, TopOf(index) + lines.HeightOf(index / ColoumnCount) + Padding.Bottom - Height, alignment);

    /// <summary>Fills the view with rows, outward from a line that was visible before, so that this line stays in place.</summary>
    private void CheckForListRecycle()
    {
        if (items.Length == 0) return;
        var first = lines.At(Offset - Start);
        var last = lines.At(Offset + Height - Start);
        var lineInPlace = int.MaxValue;
        foreach (var row in cells)
        {
            if (row.Index / ColoumnCount < first || row.Index / ColoumnCount > last) row.Index = NoItem;
            if (row.Index >= 0) lineInPlace = Math.Min(lineInPlace, row.Index / ColoumnCount);
        }
        // At the top, the list is filled only downward, so that it stays at the top.
        if (lineInPlace == int.MaxValue || Offset <= 0) lineInPlace = first;
        var firstFilled = lineInPlace;
        for (; firstFilled > 0 && Start + lines[firstFilled] > Offset; firstFilled--)
        {
            var growth = Show(firstFilled - 1);
            Shift(growth);
        }
        var nextToFill = lineInPlace;
        for (; nextToFill < lines.Count && Start + lines[nextToFill] <= Offset + Height; nextToFill++) Show(nextToFill);
        foreach (var row in cells)
            if (row.Index / ColoumnCount < firstFilled || row.Index / ColoumnCount >= nextToFill) row.Index = NoItem;
    }

    /// <summary>Fills the rows of a line with their items.</summary>
    /// <returns>The difference between the line's height and the estimate.</returns>
    private float Show(int line)
    {
        var columnWidth = (Width - Padding.Sum.X + lines.Gap) / ColoumnCount - lines.Gap;
        var height = 1f;
        for (var index = line * ColoumnCount; index < Math.Min(items.Length, (line + 1) * ColoumnCount); index++)
        {
            var node = RowFor(index).Node;
            var fillsColumn = node is Flow or Tile || node.FillsWidth;
            node.Offer(new(fillsColumn ? columnWidth : 0, 0), columnWidth);
            height = Math.Max(height, node.Height);
        }
        var growth = lines.Set(line, height);
        SetViewHeight();
        return growth;
    }

    private void SetViewHeight() => Content.Size = new(Width, Start + lines.Total + Padding.Bottom);

    private Slot RowFor(int index)
    {
        var item = items[index];
        Slot? free = null;
        foreach (var other in cells)
        {
            if (other.Index == index) return other;
            // A row that already shows this item is best, because the player may be using it.
            if (other.Index < 0 && (free is null || (other.Node.IsVisible && other.Holds(item)))) free = other;
        }
        var row = free ?? AddRow();
        if (!row.Holds(item)) CancelPresses(row.Node);
        row.Index = index;
        row.Item = item;
        setCell(row.Node, item);
        return row;
    }

    private Slot AddRow()
    {
        var node = make();
        node.Pivot = TopLeft;
        node.IsVisible = false;
        cells.Add(new Slot(Content.Add(node)));
        return cells[^1];
    }

    // A press must not end on an item that it didn't begin on.
    private static void CancelPresses(Node node)
    {
        (node as Control)?.PressBreaks();
        foreach (var child in node.Children) CancelPresses(child);
    }

    private sealed class Slot(TRow node)
    {
        public TRow Node => node;
        public int Index { get; set; } = NoItem;
        public TItem? Item { get; set; }

        public bool Holds(TItem item) => EqualityComparer<TItem>.Default.Equals(Item, item);
    }
}
