namespace Dornapel.Game.UI;

/// <summary>How a <see cref="Bubble"/> appears and disappears.</summary>
public enum BubbleEntrance
{
    /// <summary>Grows out of its tip, a little too far, with a sound.</summary>
    Pop,

    /// <summary>Grows out of its tip. For the ways to find a teammate.</summary>
    Rise,

    /// <summary>Grows quickly, and disappears at once. For a short remark.</summary>
    Note,

    /// <summary>Folds open, and disappears at once. For the contents of a pack.</summary>
    Unfold,

    /// <summary>Jumps out, and closes by itself after two seconds.</summary>
    Glance,
}
