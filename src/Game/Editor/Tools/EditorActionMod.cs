namespace Dornapel.Game.Editor;

/// <summary>The effect of the mouse on the board.</summary>
public enum EditorActionMod
{
    Choose,
    Paint,
    Rectangle,

    /// <summary>Removes only the kind that is chosen in the palette.</summary>
    Remove,

    /// <summary>Removes the topmost thing, whatever it is.</summary>
    Eraser,
    Swap,
    Pan,
}
