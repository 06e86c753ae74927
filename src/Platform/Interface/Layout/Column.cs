/*
 * Stacks children from top to bottom: Measure offers each child its size and returns what they
 * need together, then Arrange places them by the sizes they took.
 */
using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Places its children one below the other: <c>new Column(Gap.Small, picture, caption)</c>.</summary>
public class Column(float spacing, params IEnumerable<Node?> children) : Flow(spacing, children)
{
    private protected override Vector2 Measure(List<Node> children, Vector2 room, float maxWidth)
    {
        // Without a given height there is nothing to share out, so no child grows.
        var growing = room.Y > 0 ? children.FindAll(child => child.FillsHeight || child is Spacer { Pushes: true }) : [];
        var others = children.Except(growing).ToList();

        // Without a maximum width, the widest child that doesn't fill the width sets the width of those that do.
        var width = maxWidth;
        if (width == 0)
        {
            foreach (var child in children.Where(child => !child.FillsWidth)) child.Offer(default, maxWidth: 0);
            width = children.Where(child => !child.FillsWidth).Select(child => child.Width).DefaultIfEmpty().Max();
        }
        foreach (var child in others) child.Offer(new(child.FillsWidth ? width : 0, 0), maxWidth);
        var freeHeight = room.Y - Gaps(children.Count) - others.Sum(child => child.Height);
        // Growing children share the rest equally: a room of 500 with spacing 10 and others of 100
        // and 80 leaves 500 - 20 - 180 = 300 for a single one. At least 1, because 0 means no
        // given height.
        foreach (var child in growing) child.Offer(new(child.FillsWidth ? width : 0, Math.Max(1, freeHeight / growing.Count)), maxWidth);

        var widest = children.Select(child => child.Width).DefaultIfEmpty().Max();
        return new(widest, children.Sum(child => child.Height) + Gaps(children.Count));
    }

    private protected override void Arrange(List<Node> children, Vector2 room, Vector2 needed)
    {
        // With centred gravity, children that need 300 in a room of 500 start at 100.
        var y = Aligned(room - needed).Y;
        foreach (var child in children)
        {
            PutAt(child, new(Aligned(room - child.Size).X, y));
            y += child.Height + Spacing;
        }
    }
}
