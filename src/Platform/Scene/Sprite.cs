using System.Numerics;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>Shows a picture, at its natural size unless another is set.</summary>
public class Sprite : Node
{
    public Picture Picture { get; set => Set(ref field, value); }

    /// <summary>A colour over the picture, as strong as it is opaque: white makes it flash, a dark colour puts it into the shade.</summary>
    public Colour Tint { get; set => Set(ref field, value); }

    /// <summary>
    /// Whether the picture fades out towards the surface's sides if the window is wider, so that light isn't cut off there.
    /// </summary>
    public bool FadesAtSides { get; set; }

    /// <summary>The picture, if it had no transparent pixels when it was last drawn.</summary>
    private Picture? solid;
    private Vector2 lastSize;

    /// <summary>The size for which the picture is drawn.</summary>
    private Vector2 drawnSize;

    public Sprite(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Width, picture.Height);
    }

    // The picture's bitmap may have been released from memory since it was drawn.
    protected override bool HidesAll() => solid == Picture && Picture.IsOpaque;

    protected override void Paint(Painter painter)
    {
        // While the size changes, the picture is only stretched. It is drawn at the new size once the size has settled.
        if (Size == lastSize || drawnSize == Vector2.Zero) drawnSize = Size;
        lastSize = Size;
        if (drawnSize.X == 0 || drawnSize.Y == 0) return;
        var stretch = Size / drawnSize;
        var fades = FadesAtSides && painter.BeginSides(Size);
        painter.Draw(Picture, Width / 2, Height / 2, drawnSize.X, drawnSize.Y, stretch.X, stretch.Y, tint: Tint);
        if (fades) painter.EndSides();
        solid = Picture.IsOpaque ? Picture : null;
    }
}
