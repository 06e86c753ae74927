using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>A picture cut in nine: its corners keep their shape and the middle fills any size.</summary>
public class Panel : Node
{
    public Picture Picture { get; set => Set(ref field, value); }

    public Panel(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Width, picture.Height);
    }

    protected override void Paint(Painter painter)
    {
        if (painter.Find(Picture, Picture.Width, Picture.Height) is not { } image) return;
        var canvas = painter.Aim();
        var (scaleX, scaleY) = (image.Width / Picture.Width, image.Height / Picture.Height);
        canvas.Scale(1 / scaleX, 1 / scaleY);
        canvas.DrawImageLattice(
            image, Lines(Picture.CutX, scaleX), Lines(Picture.CutY, scaleY),
            new SKRect(0, 0, Width * scaleX, Height * scaleY), SKFilterMode.Linear, painter.Image());
    }

    private static int[] Lines((float From, float To)? cut, float scale) =>
        cut is { } lines ? [(int)MathF.Round(lines.From * scale), Math.Max((int)MathF.Round(lines.From * scale) + 1, (int)MathF.Round(lines.To * scale))] : [0];
}
