namespace Dornapel.Game.UI;

/// <summary>Where a <see cref="Bubble"/> opens: on the side of its element that faces the middle of the surface.</summary>
public enum InfoPopUpLayoutType
{
    /// <summary>Above or below the element.</summary>
    HORIZONTAL,

    /// <summary>To the left or right of the element.</summary>
    VERTICAL,
}
