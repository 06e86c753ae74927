using System.Numerics;
using Dornapel.Platform.Art;

namespace Dornapel.Platform.Scene;

/// <summary>
/// A picture that is cut into nine parts, so that its middle fills any size while the corners keep their shape. A picture that is cut in
/// only one direction is scaled in the other. The size is that of the picture's body, and the shadow lies outside.
/// </summary>
public class Panel : Node
{
    public Picture Picture { get; set => Set(ref field, value); }

    public Panel(Picture picture)
    {
        Picture = picture;
        Size = new(picture.Body.Width, picture.Body.Height);
    }

    protected override void Paint(Painter painter) => Draw(painter, Picture, Size);

    /// <param name="sink">How far the upper edge is pressed down. The lower edge stays in place.</param>
    internal static void Draw(Painter painter, Picture picture, Vector2 size, float sink = 0)
    {
        var (x, y, width, height) = picture.Body;
        var grow = (picture.CutX, picture.CutY) switch
        {
            (null, null) => size / new Vector2(width, height),
            (null, _) => new(size.X / width),
            (_, null) => new(size.Y / height),
            _ => Vector2.One,
        };
        if (!(grow.X > 0 && grow.Y > 0) || painter.Find(picture, picture.Width * grow.X, picture.Height * grow.Y) is not { } image) return;
        // The cut lines are in pixels of the image.
        var pixels = new Vector2(image.Width / picture.Width, image.Height / picture.Height);
        var from = new Vector2(-x, -y) * grow + new Vector2(0, sink);
        var to = size + new Vector2(picture.Width - x - width, picture.Height - y - height) * grow;
        painter.DrawCut(image, Lines(picture.CutX, pixels.X), Lines(picture.CutY, pixels.Y), from, to, grow / pixels);
    }

    private static int[] Lines((float From, float To)? cut, float scale) =>
        cut is { } lines
            ? [(int)MathF.Round(lines.From * scale), Math.Max((int)MathF.Round(lines.From * scale) + 1, (int)MathF.Round(lines.To * scale))]
            : [0];
}
