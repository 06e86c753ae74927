using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>White letters with a rim and a short shadow, both in a darker tone of the ground behind them.</summary>
public class Heading : Label
{
    public Heading(Lettering lettering, Words text, float fontSize, Colour rim) : base(lettering, text, fontSize)
    {
        Outline = rim;
        OutlineWidth = fontSize * 0.1f;
        Shadow = fontSize * 0.07f;
    }
}
