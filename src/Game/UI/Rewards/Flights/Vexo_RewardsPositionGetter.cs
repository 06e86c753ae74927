using System.Numerics;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Spreads out rewards that start from the same point, so that they don't hide each other.</summary>
public static class Vexo_RewardsPositionGetter
{
    private const int Slots = 3;

    /// <summary>The slots that rewards take in turn, over and over.</summary>
    private static readonly int[] SlotOrder = [0, 1, 2, 1];

    /// <summary>
    /// Returns a place for each reward, in a row of up to three that stays on the surface. Further rewards share these places.
    /// </summary>
    /// <param name="targetPosition">The middle of the row.</param>
    /// <param name="size">The size of a reward.</param>
    public static IReadOnlyList<Vector2> GetRewardsPositions(Vector2 targetPosition, int count, float size)
    {
        var span = (Math.Min(count, Slots) - 1) * size;
        var left = Math.Clamp(targetPosition.X - span / 2, size / 2, Stage.Width - span - size / 2);
        return [.. Enumerable.Range(0, count).Select(PlaceOf)];

        Vector2 PlaceOf(int number) => targetPosition with { X = left + size * SlotOrder[number % SlotOrder.Length] };
    }
}
