namespace Dornapel.Game.UI;

/// <summary>The plate of a <see cref="Chip"/>.</summary>
public enum ChipLook
{
    /// <summary>Cream with a biscuit rim, for use on pictures.</summary>
    Light,

    /// <summary>Plum with white letters, for use on light backgrounds.</summary>
    Dark,

    /// <summary>Sunken into a card, for a score.</summary>
    Sunken,
}
