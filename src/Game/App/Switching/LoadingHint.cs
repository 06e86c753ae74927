using System.Numerics;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.App;

/// <summary>A trick that the cover shows before a level.</summary>
/// <param name="First">The piece that is swiped.</param>
/// <param name="Second">The piece to its right.</param>
/// <param name="Hits">
/// Whether a sweet is destroyed. The arguments are its distance from the second piece in squares, and whether it has the same picture.
/// </param>
public sealed record LoadingHint(string Name, string First, string Second, Func<Vector2, bool, bool> Hits)
{
    public static readonly LoadingHint SingleBomb = new("singlebombhint", "Bomb", "RedColor", (offset, _) => offset.Length() < 2.3f);
    public static readonly LoadingHint Spiral = new("spiralhint", "MultiColorBooster", "YellowColor", (_, isAlike) => isAlike);
    public static readonly LoadingHint DoubleBomb = new("doublebomb", "Bomb", "Bomb", (_, _) => true);
    public static readonly LoadingHint DoubleRocket =
        new("doubleRocket", "RocketHorizontal", "RocketHorizontal", (offset, _) => offset.X == 0 || offset.Y == 0);

    public static readonly LoadingHint BombPlusRocket =
        new("bombPlusRocketHint", "Bomb", "RocketHorizontal", (offset, _) => Math.Min(Math.Abs(offset.X), Math.Abs(offset.Y)) <= 1);

    /// <summary>Returns the hint for a level. Levels after the sixth get the hint of a random level from 0 to 5.</summary>
    public static LoadingHint SelectLoadingHintAnim(int level, Dice dice) => GetFromSwitch(level > 6 ? dice.Next(6) : level);

    private static LoadingHint GetFromSwitch(int level) => level switch
    {
        <= 1 => SingleBomb,
        2 => Spiral,
        3 => DoubleBomb,
        4 or 5 => DoubleRocket,
        _ => BombPlusRocket,
    };
}
