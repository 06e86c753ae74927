using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A little variety among copies of one piece.</summary>
public static class RandomColorBallEnable
{
    /// <summary>Every second piece looks the other way.</summary>
    /// <param name="topImage">What lies on the piece, and is kept in front of it.</param>
    public static void MirrorAtRandom(this Node superRenderer, Dice dice, Node? topImage = null)
    {
        topImage?.Order = superRenderer.Order + 2;
        if (dice.Next() < 0.5f) superRenderer.Stretch = superRenderer.Stretch with { X = -superRenderer.Stretch.X };
    }
}
