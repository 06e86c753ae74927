using System.Numerics;
using Dornapel.Platform.Art;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Draws one frame. A node's <see cref="Node.Paint"/> gets it with the node's own units in force: (0, 0) is the node's upper left
/// corner.
/// </summary>
public sealed class Painter : IDisposable
{
    /// <summary>Pictures that were not ready and are missing in this frame, or are shown blurred.</summary>
    internal int Missing { get; private set; }

    private readonly SKPaint image = new();
    private readonly SKPaint ink = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    private SKCanvas canvas = null!;
    private Matrix3x2 matrix;
    private float opacity;
    private float detail;

    /// <summary>Draws a picture into a rectangle, given by its middle, and stretched and turned about that.</summary>
    public void Draw(
        Picture picture, float x, float y, float width, float height,
        float stretchX = 1, float stretchY = 1, float turn = 0, float opacity = 1)
    {
        if (Find(picture, width, height) is not { } found) return;
        var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(-turn * MathF.PI / 180);
        var (scaleX, scaleY) = (stretchX * width / found.Width, stretchY * height / found.Height);
        var place = new Matrix3x2(scaleX * cos, scaleX * sin, -scaleY * sin, scaleY * cos, x, y);
        place.Translation -= Vector2.TransformNormal(new(found.Width / 2f, found.Height / 2f), place);
        DrawImage(found, place * matrix, opacity);
    }

    /// <summary>Draws nothing outside a rectangle until <see cref="EndClip"/>.</summary>
    public void BeginClip(float left, float top, float width, float height)
    {
        canvas.Save();
        Aim().ClipRect(new SKRect(left, top, left + width, top + height));
    }

    public void EndClip() => canvas.Restore();

    public void Dispose()
    {
        image.Dispose();
        ink.Dispose();
    }

    /// <param name="on">Where to draw.</param>
    /// <param name="surface">From surface units to pixels.</param>
    internal void Begin(SKCanvas on, Matrix3x2 surface)
    {
        (canvas, matrix, opacity, Missing) = (on, surface, 1, 0);
        detail = MathF.Sqrt(MathF.Abs(surface.GetDeterminant()));
    }

    internal State Enter(Matrix3x2 place, float share)
    {
        var outer = new State(matrix, opacity, canvas.SaveCount);
        matrix = place * matrix;
        opacity *= share;
        return outer;
    }

    internal void Clip(Vector2 size, float corner)
    {
        canvas.Save();
        Aim();
        if (corner > 0) canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, size.X, size.Y), corner), antialias: true);
        else canvas.ClipRect(new SKRect(0, 0, size.X, size.Y), antialias: true);
    }

    internal void Leave(State outer)
    {
        (matrix, opacity) = (outer.Matrix, outer.Opacity);
        if (canvas.SaveCount > outer.Saved) canvas.RestoreToCount(outer.Saved);
    }

    /// <summary>The picture with about the pixels that a rectangle of so many units covers.</summary>
    internal SKImage? Find(Picture picture, float width, float height)
    {
        // Rounded up, so that pictures that meet leave no gap between them.
        var found = picture.At(PixelsOf(width), PixelsOf(height), out var isExact);
        if (!isExact) Missing++;
        return found;
    }

    internal int PixelsOf(float units) => Math.Max(1, (int)MathF.Ceiling(MathF.Abs(units) * detail - 0.01f));

    /// <summary>The canvas with this node's units in force.</summary>
    internal SKCanvas Aim() => Aim(matrix);

    internal SKPaint Fill(Colour colour)
    {
        ink.Color = colour.Fade(opacity).ToSkia();
        ink.Style = SKPaintStyle.Fill;
        return ink;
    }

    internal SKPaint Line(Colour colour, float width)
    {
        Fill(colour);
        ink.Style = SKPaintStyle.Stroke;
        ink.StrokeWidth = width;
        return ink;
    }

    internal SKPaint Image(float share = 1)
    {
        image.Color = SKColors.White.WithAlpha((byte)(Math.Clamp(opacity * share, 0, 1) * 255 + 0.5f));
        return image;
    }

    private void DrawImage(SKImage picture, Matrix3x2 place, float share)
    {
        // At rest a picture has exactly its pixels: laid on whole ones it stays crisp, and is quick to draw.
        if (MathF.Abs(place.M11 - 1) < 0.02f && MathF.Abs(place.M22 - 1) < 0.02f && place.M12 == 0 && place.M21 == 0)
        {
            Aim(Matrix3x2.Identity).DrawImage(picture, MathF.Round(place.M31), MathF.Round(place.M32), SKSamplingOptions.Default, Image(share));
            return;
        }
        Aim(place).DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), Image(share));
    }

    private SKCanvas Aim(Matrix3x2 place)
    {
        canvas.SetMatrix(new SKMatrix(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1));
        return canvas;
    }

    internal readonly record struct State(Matrix3x2 Matrix, float Opacity, int Saved);
}
