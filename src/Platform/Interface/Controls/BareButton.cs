using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A button whose face isn't drawn. Only its content is visible, and sinks.</summary>
public class BareButton : Button
{
    public BareButton(Gallery art) : base(art["ui/ButtonRound"]) => Corner = 28;

    private protected override void PaintFace(Painter painter)
    {
    }
}
