using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>A <see cref="Tile"/> with no face: only what stands on it is seen, and sinks.</summary>
public class BareTile(Gallery art, Flow inside) : Tile(art["ui/ButtonRound"], inside)
{
    private protected override void PaintFace(Painter painter)
    {
    }
}
