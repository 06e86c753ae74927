namespace Dornapel.Game.UI;

/// <summary>The plate of a <see cref="Chip"/>.</summary>
public enum ChipLook
{
    /// <summary>Cream in a biscuit rim: on pictures.</summary>
    Light,

    /// <summary>Plum, with white letters: on paper.</summary>
    Dark,

    /// <summary>Pressed into a card: a score.</summary>
    Sunken,
}
