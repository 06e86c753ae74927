using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A button with no face: only what stands on it is seen, and sinks.</summary>
public class BareButton : Button
{
    public BareButton(Gallery art) : base(art["ui/ButtonRound"]) => Corner = 28;

    private protected override void PaintFace(Painter painter)
    {
    }
}
