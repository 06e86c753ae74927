using SkiaSharp;

namespace Dornapel.Platform.Input;

/// <summary>What a text field asks of the window around the game. This one serves where there is no window.</summary>
public class TextHost
{
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Typed text is wanted. Proposals of the keyboard appear beside <paramref name="field"/>, which is in surface units.</summary>
    public virtual void Begin(SKRect field)
    {
    }

    public virtual void End()
    {
    }
}
