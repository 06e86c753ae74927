using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>What a text field asks of the window around the game. This one serves where there is no window.</summary>
public class TextHost
{
    public virtual string Clipboard { get; set; } = "";

    /// <summary>
    /// Typed text is wanted. What the keyboard proposes appears beside the field, whose corners are given in surface units.
    /// </summary>
    public virtual void Begin(Vector2 upperLeft, Vector2 lowerRight)
    {
    }

    public virtual void End()
    {
    }
}
