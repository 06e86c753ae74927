using System.Numerics;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A picture that is cut into nine parts, so that its middle fills any size while the corners keep their shape. A picture that is cut in
/// only one direction is scaled in the other. The size is that of the picture's body, and the shadow lies outside.
/// </summary>
public class Panel : Node
{
    /// <summary>The difference between the scales in width and height from which a picture looks squashed.</summary>
    private const float MaxDistortion = 0.02f;

    public Picture Picture { get; set => Set(ref field, value); }

    public Panel(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Body.Width, picture.Body.Height);
    }

    protected override void Paint(Painter painter) => Draw(painter, Picture, Size);

    /// <param name="sink">The distance by which the upper edge is pressed down. The lower edge stays in place.</param>
    internal static void Draw(Painter painter, Picture picture, Vector2 size, float sink = 0)
    {
        var (x, y, width, height) = picture.Body;
        var scale = (picture.CutX, picture.CutY) switch
        {
            (null, null) => size / new Vector2(width, height),
            (null, _) => new(size.X / width),
            (_, null) => new(size.Y / height),
            _ => Vector2.One,
        };
        if (!(scale.X > 0 && scale.Y > 0)) return;
        if (painter.IsBlind && MathF.Abs(scale.X / scale.Y - 1) > MaxDistortion) painter.Distorted.Add(picture);
        if (painter.Find(picture, picture.Width * scale.X, picture.Height * scale.Y) is not { } image) return;
        var pixelsPerUnit = new Vector2(image.Width / picture.Width, image.Height / picture.Height);
        var upperLeft = new Vector2(-x, -y) * scale + new Vector2(0, sink);
        var lowerRight = size + new Vector2(picture.Width - x - width, picture.Height - y - height) * scale;
        var linesX = Lines(picture.CutX, pixelsPerUnit.X);
        var linesY = Lines(picture.CutY, pixelsPerUnit.Y);
        painter.DrawCut(image, linesX, linesY, upperLeft, lowerRight, scale / pixelsPerUnit);
    }

    /// <summary>Returns the cut lines in pixels of the image.</summary>
    private static int[] Lines((float From, float To)? cut, float pixelsPerUnit)
    {
        // With a single line at 0, all of the picture is stretched.
        if (cut is not { } lines) return [0];
        var from = (int)MathF.Round(lines.From * pixelsPerUnit);
        var to = (int)MathF.Round(lines.To * pixelsPerUnit);
        return [from, Math.Max(from + 1, to)];
    }
}
