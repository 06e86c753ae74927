using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Adds variety to copies of the same piece.</summary>
public static class RandomColorBallEnable
{
    /// <summary>Mirrors about every second piece.</summary>
    /// <param name="topImage">A node on the piece, which is kept in front of it.</param>
    public static void MirrorAtRandom(this Node piece, Dice dice, Node? topImage = null)
    {
        topImage?.Order = piece.Order + 2;
        if (dice.Next() < 0.5f) piece.Stretch = piece.Stretch with { X = -piece.Stretch.X };
    }
}
