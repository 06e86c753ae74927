using System.Numerics;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>Shows a picture, at its natural size unless another is set.</summary>
public class Sprite : Node
{
    public Picture Picture { get; set => Set(ref field, value); }

    /// <summary>Laid over the picture as strongly as it is opaque: white lets it flash, a dark colour puts it into the shade.</summary>
    public Colour Tint { get; set => Set(ref field, value); }

    /// <summary>Light has no end: where the window goes on beside the surface, it fades towards the sides.</summary>
    public bool FadesAtSides { get; set; }

    private Picture? solid;
    private Vector2 lastSize;
    private Vector2 madeSize;

    public Sprite(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Width, picture.Height);
    }

    protected override bool HidesAll() => solid == Picture && Picture.IsOpaque;

    protected override void Paint(Painter painter)
    {
        // While its size changes a picture is stretched; it is made for the new one once that has settled.
        if (Size == lastSize || madeSize == Vector2.Zero) madeSize = Size;
        lastSize = Size;
        if (madeSize.X == 0 || madeSize.Y == 0) return;
        var stretch = Size / madeSize;
        var fades = FadesAtSides && painter.BeginSides(Size);
        painter.Draw(Picture, Width / 2, Height / 2, madeSize.X, madeSize.Y, stretch.X, stretch.Y, tint: Tint);
        if (fades) painter.EndSides();
        solid = Picture.IsOpaque ? Picture : null;
    }
}
