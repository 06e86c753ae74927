using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A <see cref="Tile"/> whose face isn't drawn. Only its content is visible, and sinks.</summary>
public class BareTile(Gallery art, Flow inside) : Tile(art["ui/ButtonRound"], inside)
{
    private protected override void PaintFace(Painter painter)
    {
    }
}
