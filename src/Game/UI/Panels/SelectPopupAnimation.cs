namespace Dornapel.Game.UI;

/// <summary>How a <see cref="Popup"/> appears and disappears.</summary>
public enum SelectPopupAnimation
{
    /// <summary>Appears and disappears at once.</summary>
    None,

    /// <summary>Pulses a little as it appears, and grows before it shrinks away.</summary>
    Scale,

    Fade,
    MoveTopToBottom,
    MoveBottomToTop,
    MoveLeftToRight,
    MoveRightToLeft,

    /// <summary>Jumps out from half its size, like most dialogs.</summary>
    Pop,

    /// <summary>Appears at once. When it closes, its parts shrink, and the panel itself only fades.</summary>
    JustInside,
}
