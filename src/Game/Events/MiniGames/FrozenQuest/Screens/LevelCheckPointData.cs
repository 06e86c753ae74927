using System.Numerics;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A place on the lake where the figures rest.</summary>
/// <param name="Top">The middle of its floe's top.</param>
/// <param name="Floe">The floe's picture. Null for the jetty.</param>
/// <param name="Spread">A factor that makes the group of figures wider and flatter.</param>
/// <param name="Forward">The distance by which the figures stand in front of the middle.</param>
public sealed record LevelCheckPointData(Vector2 Top, string? Floe, float Spread = 1, float Forward = 0)
{
    /// <summary>All checkpoints, from the jetty to the treasure.</summary>
    public static IReadOnlyList<LevelCheckPointData> levelCheckPointDatas { get; } =
    [
        new(new(190, 1540), Floe: null, Spread: 0.9f), new(new(580, 1510), "FrozenFloe1"), new(new(880, 1330), "FrozenFloe2"),
        new(new(530, 1236), "FrozenFloe3"), new(new(196, 1080), "FrozenFloe1"), new(new(470, 916), "FrozenFloe2"),
        new(new(842, 850), "FrozenFloe3"), new(new(540, 640), "FrozenFloeGoal", Spread: 1.7f, Forward: 50),
    ];

    /// <summary>The places of the player, of six who stay in, and of three who fall at the next leap.</summary>
    private static readonly Vector2[] playerPositions =
    [
        new(0, 42), new(-108, 32), new(112, 32), new(-72, -26), new(76, -26), new(0, -48), new(-140, -8),
        new(146, -8), new(-44, -58), new(52, -58),
    ];

    public Vector2 PlayerPosition(int figure) => Top + playerPositions[figure] * new Vector2(Spread, 1 / Spread) + new Vector2(0, Forward);

    /// <summary>Returns the place where a figure falls into the water, on a leap from another checkpoint to this one.</summary>
    /// <param name="number">0, 1 or 2: three figures can fall beside each other.</param>
    public Vector2 ThrowOutPosition(LevelCheckPointData from, int number) =>
        Vector2.Lerp(from.Top, Top, 0.56f) + new Vector2((number - 1) * 46, 46 + number % 2 * 26);
}
