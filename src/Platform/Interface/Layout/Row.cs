using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Places its children side by side: <c>new Row(Gap.Small, icon, name, new Spacer(), button)</c>.</summary>
public class Row(float spacing, params IEnumerable<Node?> children) : Flow(spacing, children)
{
    /// <summary>Whether children that don't fit into the width continue on a line below.</summary>
    public bool Wraps { get; set => SetForLayout(ref field, value); }

    /// <summary>The maximum number of children on a line; 0 for no limit.</summary>
    public int MaxPerLine { get; set => SetForLayout(ref field, value); }

    private readonly List<List<Node>> lines = [];

    private protected override Vector2 Measure(List<Node> children, Vector2 room, float maxWidth)
    {
        lines.Clear();
        foreach (var child in children)
        {
            // Growing children get their width later. Without a limit, none can grow.
            if (maxWidth == 0 || !Grows(child)) child.Offer(default, maxWidth);
            if (lines.Count == 0 || lines[^1].Count == MaxPerLine || IsTooWideFor(lines[^1], child)) lines.Add([]);
            lines[^1].Add(child);
        }
        foreach (var line in lines) Share(line, height: lines.Count == 1 ? room.Y : 0, maxWidth);
        return new(lines.Select(WidthOf).DefaultIfEmpty().Max(), lines.Sum(HeightOf) + Gaps(lines.Count));

        bool IsTooWideFor(List<Node> line, Node child) =>
            Wraps && maxWidth > 0 && !Grows(child) && WidthOf(line) + Spacing + child.Width > maxWidth + 0.5f;
    }

    private protected override void Arrange(List<Node> children, Vector2 room, Vector2 needed)
    {
        var y = Aligned(room - needed).Y;
        foreach (var line in lines)
        {
            var size = new Vector2(WidthOf(line), HeightOf(line));
            var x = Aligned(room - size).X;
            foreach (var child in line)
            {
                PutAt(child, new(x, y + Aligned(size - child.Size).Y));
                x += child.Width + Spacing;
            }
            y += size.Y + Spacing;
        }
    }

    private static bool Grows(Node child) => child.FillsWidth || child is Spacer { Pushes: true };

    private static float HeightOf(List<Node> line) => line.Max(child => child.Height);

    private float WidthOf(List<Node> line) => line.Sum(child => child.Width) + Gaps(line.Count);

    /// <summary>Shares the width of a line among its children, and makes those that fill the height as high as the line.</summary>
    /// <param name="height">0 for the height of the highest child.</param>
    private void Share(List<Node> line, float height, float maxWidth)
    {
        var growing = maxWidth > 0 ? line.FindAll(Grows) : [];
        var others = line.Except(growing).ToList();
        var freeWidth = maxWidth - Gaps(line.Count) - others.Sum(child => child.Width);
        var narrowed = new Dictionary<Node, float>();
        if (maxWidth > 0 && freeWidth < 0) Narrow(others, narrowed, ref freeWidth);
        var share = Math.Max(1, freeWidth / Math.Max(1, growing.Count));
        foreach (var child in growing) child.Offer(new(share, 0), maxWidth);

        if (height == 0)
            // A column or row has a height of its own, even if it also fills the line.
            height = line.Where(child => !child.FillsHeight || child is Flow).Select(child => child.Height).DefaultIfEmpty().Max();
        foreach (var child in line.Where(child => child.FillsHeight))
            child.Offer(new(growing.Contains(child) ? share : 0, height), narrowed.GetValueOrDefault(child, maxWidth));
    }

    /// <summary>Narrows the widest texts, columns and rows of a line that is too long.</summary>
    /// <param name="widths">Receives the new maximum width of each.</param>
    private static void Narrow(List<Node> children, Dictionary<Node, float> widths, ref float freeWidth)
    {
        var yielding = children.Where(child => child is Label or Flow).OrderBy(child => child.Width).ToList();
        // The width that these children take now is shared anew.
        freeWidth += yielding.Sum(child => child.Width);
        foreach (var child in yielding)
        {
            var remaining = yielding.Count - widths.Count;
            var share = Math.Max(1, freeWidth / remaining);
            widths[child] = share;
            if (child.Width > share) child.Offer(default, share);
            freeWidth -= child.Width;
        }
    }
}
