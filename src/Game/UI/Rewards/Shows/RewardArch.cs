using System.Numerics;

namespace Dornapel.Game.UI;

/// <summary>Arranges any number of rewards over a chest or a cart: in curved rows, as large as they fit.</summary>
internal sealed class RewardArch
{
    private const float Width = 1010;
    private const float Height = 440;

    /// <summary>The side of the square for each reward.</summary>
    public float Size { get; }

    public IReadOnlyList<Vector2> rewardsPositions { get; }

    /// <param name="middle">The vertical position of the middle of all rows.</param>
    /// <param name="drop">The distance by which the ends of a single row are lower than its middle.</param>
    public RewardArch(int count, float middle, float drop)
    {
        var rows = count <= 4 ? 1 : Math.Max(2, (int)Math.Round(Math.Sqrt(count * Height / Width)));
        var perRow = Math.Max(1, (count + rows - 1) / rows);
        var step = Math.Min(Width / perRow, count == 1 ? 360 : 290);
        Size = Math.Min(step * 0.88f, Height / rows * 0.98f);
        // If one row is shorter, it is the upper one.
        var lines = Enumerable.Range(0, count).Chunk(perRow).Select(line => line.Length).Reverse().ToList();
        rewardsPositions =
        [
            .. from line in lines.Index()
               from i in Enumerable.Range(0, line.Item)
               let x = (i - (line.Item - 1) / 2f) * (rows == 1 ? step : Math.Min(step, Size * 1.25f))
               let y = (line.Index - (lines.Count - 1) / 2f) * Size * 1.12f
               select new Vector2(540 + x, middle + y + drop / rows * (x * x / (390 * 390) - 0.2f)),
        ];
    }
}
