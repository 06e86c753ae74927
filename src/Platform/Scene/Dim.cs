using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>Darkens everything behind it, but for some holes.</summary>
public sealed class Dim : Node
{
    public Colour Colour { get; set => Set(ref field, value); } = Colour.Of("#2a0a30b8");

    public IReadOnlyList<Hole> Holes { get; set => Set(ref field, value); } = [];

    public Dim()
    {
        Size = new(Stage.Width, Stage.Height);
        Pivot = Vector2.Zero;
    }

    protected override void Paint(Painter painter)
    {
        if (Holes.Count == 0)
        {
            painter.DrawBox(Colour, default, Size);
            return;
        }
        var canvas = painter.Aim();
        using var outline = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        outline.AddRect(new SKRect(0, 0, Width, Height));
        foreach (var hole in Holes) outline.AddRoundRect(WholePixels(canvas, hole), hole.Corner, hole.Corner);
        using var path = outline.Detach();
        canvas.DrawPath(path, painter.Fill(Colour));
    }

    // Where the hole of one dark meets the edge of another, half covered pixels would show as a line.
    private static SKRect WholePixels(SKCanvas canvas, Hole hole)
    {
        var matrix = canvas.TotalMatrix;
        var pixels = matrix.MapRect(SKRect.Create(hole.X, hole.Y, hole.Width, hole.Height));
        var whole = new SKRect(MathF.Round(pixels.Left), MathF.Round(pixels.Top), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom));
        return matrix.TryInvert(out var back) ? back.MapRect(whole) : whole;
    }
}
