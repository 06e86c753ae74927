namespace Dornapel.Game.UI;

/// <summary>Where a <see cref="SlideAnimation"/> takes its element out.</summary>
public enum SlideDirection
{
    up,
    down,
    left,
    right,
}
