using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The bump of a counter or a button when something arrives at it.</summary>
public static class ClickAnimation
{
    /// <summary>The strengths of the bump, from a slight dip to a heavy thump.</summary>
    public enum Sizes
    {
        Default,
        Size2,
        Size3,
        Size4,
        Size5,
    }

    private static readonly (float Scale, double Seconds)[][] Steps =
    [
        [(0.9f, 0.05), (1, 0.05)],
        [(0.95f, 0.1), (1.12f, 0.05), (1, 0.2)],
        [(1.1f, 0.1), (0.95f, 0.1), (1, 0.1)],
        [(1.15f, 0.1), (0.95f, 0.1), (1, 0.1)],
        [(1.4f, 0.1), (0.85f, 0.1), (1, 0.1)],
    ];

    public static NodeMotion DoClickAnimation(this Node node, Sizes selectSize = Sizes.Default) =>
        node.Begin().GrowThrough(Steps[(int)selectSize]);

    public static NodeMotion DoClickWithParticle(this Node node, ClickParticlePlayer particles, Sizes selectSize = Sizes.Default)
    {
        particles.PlayclickParticleSystem();
        return node.DoClickAnimation(selectSize);
    }

    /// <summary>Bumps a node whenever a button is pressed. The node can be the button itself.</summary>
    public static void BumpWith(this Node node, Button clickToListenOnButton, Sizes selectSize = Sizes.Default) =>
        clickToListenOnButton.Pressed += () => node.DoClickAnimation(selectSize);
}
