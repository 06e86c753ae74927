namespace Dornapel.Game.UI;

/// <summary>How a <see cref="Popup"/> comes and goes.</summary>
public enum SelectPopupAnimation
{
    /// <summary>It is there at once, and gone at once.</summary>
    None,

    /// <summary>It trembles a little as it comes, and swells before it shrinks away.</summary>
    Scale,

    Fade,
    MoveTopToBottom,
    MoveBottomToTop,
    MoveLeftToRight,
    MoveRightToLeft,

    /// <summary>It jumps at the player from half its size: a dialog.</summary>
    Pop,

    /// <summary>Its body stands still; what the body holds shrinks away at the end.</summary>
    JustInside,
}
