using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>Shows a picture, at its natural size unless another is set.</summary>
public class Sprite : Node
{
    public Picture Picture { get; set => Set(ref field, value); }

    public Sprite(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Width, picture.Height);
    }

    protected override void Paint(Painter painter) => painter.Draw(Picture, Width / 2, Height / 2, Width, Height);
}
