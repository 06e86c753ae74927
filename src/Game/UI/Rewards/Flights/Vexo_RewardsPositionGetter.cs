using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Keeps rewards that start from one point, one after another, from hiding each other.</summary>
public static class Vexo_RewardsPositionGetter
{
    private const int Slots = 3;

    /// <summary>A row of up to three places around a point, inside the surface, walked to and fro: 0, 1, 2, 1, 0.</summary>
    /// <param name="size">Of one reward.</param>
    public static IReadOnlyList<Vector2> GetRewardsPositions(Vector2 targetPosition, int count, float size)
    {
        var span = (Math.Min(count, Slots) - 1) * size;
        var left = Math.Clamp(targetPosition.X - span / 2, size / 2, Stage.Width - span - size / 2);
        const int last = Slots - 1;
        return [.. Enumerable.Range(0, count)
            .Select(i => targetPosition with { X = left + size * (last - Math.Abs(i % (2 * last) - last)) })];
    }
}
