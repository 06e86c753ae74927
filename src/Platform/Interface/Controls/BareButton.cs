using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A button that shows only its content, which sinks under the finger.</summary>
public class BareButton : Button
{
    public BareButton(Gallery art) : base(face: art["ui/ButtonRound"]) => Corner = 28;

    private protected override void PaintFace(Painter painter)
    {
        // The face only sets the button's initial size.
    }
}
