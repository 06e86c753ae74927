using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A list of any length that has no more rows than can be seen: a row that leaves at one end comes back at the other with
/// another item.
/// </summary>
public class LongList<TRow, TItem> : ScrollView where TRow : Node
{
    /// <summary>Set it again, even the same list, when anything in it has changed.</summary>
    public IReadOnlyList<TItem> Items
    {
        get;
        set
        {
            field = value;
            Content.Size = new(Width, Math.Max(0, value.Count * pitch - gap));
            foreach (var row in rows) row.Index = -1;
            Moved();
        }
    } = [];

    private readonly float pitch;
    private readonly float gap;
    private readonly Func<TRow> make;
    private readonly Action<TRow, TItem> fill;
    private readonly List<Row> rows = [];

    /// <param name="make">Makes one more row.</param>
    /// <param name="fill">Lets a row show an item, whatever it showed before.</param>
    public LongList(float width, float height, float gap, Func<TRow> make, Action<TRow, TItem> fill) : base(new Node())
    {
        (this.gap, this.make, this.fill) = (gap, make, fill);
        Size = new(width, height);
        pitch = AddRow().Node.Height + gap;
    }

    protected override void Moved()
    {
        var first = Math.Max(0, (int)MathF.Floor(Offset / pitch));
        var last = Math.Min(Items.Count - 1, (int)MathF.Floor((Offset + Height) / pitch));
        foreach (var row in rows)
            if (row.Index < first || row.Index > last) row.Index = -1;
        for (var index = first; index <= last; index++)
            if (!rows.Exists(row => row.Index == index)) Show(index);
        foreach (var row in rows)
        {
            if (row.Index < 0 && row.Node.IsVisible) LetGo(row.Node);
            row.Node.IsVisible = row.Index >= 0;
        }
    }

    private void Show(int index)
    {
        var item = Items[index];
        // A row that shows this item already is best: whatever the player does with it goes on.
        var row = rows.Find(row => row.Index < 0 && row.Node.IsVisible && EqualityComparer<TItem>.Default.Equals(row.Item, item))
            ?? rows.Find(row => row.Index < 0) ?? AddRow();
        if (!EqualityComparer<TItem>.Default.Equals(row.Item, item)) LetGo(row.Node);
        (row.Index, row.Item) = (index, item);
        row.Node.Y = index * pitch;
        fill(row.Node, item);
    }

    private Row AddRow()
    {
        var node = make();
        (node.Pivot, node.Place, node.IsVisible) = (Vector2.Zero, Vector2.Zero, false);
        rows.Add(new Row(Content.Add(node)));
        return rows[^1];
    }

    /// <summary>A press on one item must never end on another that has taken its place.</summary>
    private static void LetGo(Node node)
    {
        (node as Control)?.PressBreaks();
        foreach (var child in node.Children) LetGo(child);
    }

    private sealed class Row(TRow node)
    {
        public TRow Node => node;
        public int Index { get; set; } = -1;
        public TItem? Item { get; set; }
    }
}
