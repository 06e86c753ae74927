using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A <see cref="Tile"/> that shows its content, but not its face.</summary>
public class BareTile(Gallery art, Flow inside) : Tile(face: art["ui/ButtonRound"], inside)
{
    private protected override void PaintFace(Painter painter)
    {
    }
}
