using System.Numerics;

namespace Dornapel.Game.UI;

/// <summary>Arranges any number of rewards over a chest or a cart: in curved rows, as large as they fit.</summary>
internal sealed class RewardArch
{
    private const float Width = 1010;
    private const float Height = 440;

    /// <summary>Half the width of a row whose ends are lower than its middle by the full <c>drop</c>.</summary>
    private const float HalfCurveWidth = 390;

    /// <summary>The side of the square for each reward.</summary>
    public float Size { get; }

    public IReadOnlyList<Vector2> rewardsPositions { get; }

    /// <param name="middle">The vertical position of the middle of all rows.</param>
    /// <param name="drop">The distance from the middle of a wide row down to its ends. Several rows are flatter than a single one.</param>
    public RewardArch(int count, float middle, float drop)
    {
        var rowsOfSquareCells = (int)Math.Round(Math.Sqrt(count * Height / Width));
        var rows = count <= 4 ? 1 : Math.Max(2, rowsOfSquareCells);
        var perRow = Math.Max(1, (count + rows - 1) / rows);
        var maxSpacing = Math.Min(Width / perRow, count == 1 ? 360 : 290);
        Size = Math.Min(maxSpacing * 0.88f, Height / rows * 0.98f);
        var spacing = rows == 1 ? maxSpacing : Math.Min(maxSpacing, Size * 1.25f);

        // If one row is shorter, it is the upper one.
        var rowLengths = Enumerable.Range(0, count).Chunk(perRow).Select(row => row.Length).Reverse().ToList();
        var positions = new List<Vector2>();
        foreach (var (row, length) in rowLengths.Index())
        {
            var y = (row - (rowLengths.Count - 1) / 2f) * Size * 1.12f;
            for (var i = 0; i < length; i++)
            {
                var x = (i - (length - 1) / 2f) * spacing;
                // The middle of a row is a little above y, and its ends are below.
                var lower = drop / rows * (x * x / (HalfCurveWidth * HalfCurveWidth) - 0.2f);
                positions.Add(new(540 + x, middle + y + lower));
            }
        }
        rewardsPositions = positions;
    }
}
