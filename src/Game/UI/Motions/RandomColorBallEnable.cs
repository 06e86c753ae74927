using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A little variety among copies of one piece.</summary>
public static class RandomColorBallEnable
{
    /// <summary>Every second piece looks the other way.</summary>
    /// <param name="top">What lies on the piece, and is kept in front of it.</param>
    public static void MirrorAtRandom(this Node piece, Dice dice, Node? top = null)
    {
        top?.Order = piece.Order + 2;
        if (dice.Next() < 0.5f) piece.Stretch = piece.Stretch with { X = -piece.Stretch.X };
    }
}
