namespace Dornapel.Game.UI;

/// <summary>How a <see cref="Bubble"/> appears and disappears.</summary>
public enum BubbleEntrance
{
    /// <summary>Grows out of its tip, a little too far, with a sound.</summary>
    Pop,

    /// <summary>Grows out of its tip. For the buttons that invite players to a team.</summary>
    Rise,

    /// <summary>Grows quickly, and disappears without a motion. For a short remark.</summary>
    Note,

    /// <summary>Folds open, and disappears without a motion. For the contents of a pack.</summary>
    Unfold,

    /// <summary>Jumps out, and closes by itself after two seconds.</summary>
    Glance,
}
