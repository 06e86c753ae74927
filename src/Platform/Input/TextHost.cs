using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>The window's services for text fields. This base class is used where there is no window.</summary>
public class TextHost
{
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Starts text input. The keyboard's suggestions appear beside the field, whose corners are in surface units.</summary>
    public virtual void Begin(Vector2 upperLeft, Vector2 lowerRight)
    {
    }

    public virtual void End()
    {
    }
}
