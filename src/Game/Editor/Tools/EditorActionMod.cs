namespace Dornapel.Game.Editor;

/// <summary>How the mouse works on the board.</summary>
public enum EditorActionMod
{
    Choose,
    Paint,
    Rectangle,

    /// <summary>Takes off what the palette has chosen.</summary>
    Remove,

    /// <summary>Takes off the topmost thing, whatever it is.</summary>
    Eraser,
    Swap,
    Pan,
}
