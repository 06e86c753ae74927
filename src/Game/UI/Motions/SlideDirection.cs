namespace Dornapel.Game.UI;

/// <summary>The direction in which a <see cref="SlideAnimation"/> moves its node out.</summary>
public enum SlideDirection
{
    up,
    down,
    left,
    right,
}
