namespace Dornapel.Game.UI;

/// <summary>Where a <see cref="Bubble"/> opens: always on the side of its element that looks toward the middle of the surface.</summary>
public enum InfoPopUpLayoutType
{
    /// <summary>Above or below it.</summary>
    HORIZONTAL,

    /// <summary>To its left or right.</summary>
    VERTICAL,
}
