using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>
/// Darkens everything behind it, except for some holes. If it spans the surface, it darkens the whole window. Behind a dark dim
/// without holes, the nodes are drawn only twenty times a second, and their last picture is shown in between.
/// </summary>
public sealed class Dim : Node
{
    private const double MaxSecondsBetweenFrames = 0.045;

    public Colour Colour { get; set => Set(ref field, value); } = Colour.Of("#2a0a30b8");

    public IReadOnlyList<Hole> Holes { get; set => Set(ref field, value); } = [];

    /// <summary>The darkened nodes with this dim, as they were last drawn.</summary>
    private SKImage? frame;
    private Colour shadeOfFrame;
    private double drawnAt;

    /// <summary>
    /// Whether the present frame may be stored. A dim that doesn't span the surface isn't asked <see cref="HidesAll"/>, so this stays
    /// false.
    /// </summary>
    private bool canStore;

    public Dim()
    {
        Life.AtEnd(Forget);
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
    }

    protected override bool HidesAll()
    {
        canStore = Holes.Count == 0 && Colour.Alpha is > 128 and < 255;
        // A frame that was stored at this very moment may still lack pictures.
        if (!canStore || Clock.Now - drawnAt is 0 or > MaxSecondsBetweenFrames) Forget();
        return frame is not null || (Holes.Count == 0 && Colour.Alpha == 255);
    }

    protected override void Paint(Painter painter)
    {
        if (painter.IsRehearsing) return;
        if (!canStore) Forget();
        if (frame is not null)
        {
            painter.DrawFrame(frame);
            painter.Shade = shadeOfFrame;
        }
        else
        {
            painter.DarkenSurroundings(Colour, Size);
            if (Holes.Count > 0) PaintAroundHoles(painter);
            else painter.DrawBox(Colour, default, Size);
            if (canStore)
            {
                frame = painter.TakeFrame();
                shadeOfFrame = painter.Shade;
                drawnAt = Clock.Now;
            }
        }
        canStore = false;
    }

    private void Forget()
    {
        frame?.Dispose();
        frame = null;
    }

    private void PaintAroundHoles(Painter painter)
    {
        var canvas = painter.LocalCanvas();
        using var outline = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        outline.AddRect(new SKRect(0, 0, Width, Height));
        foreach (var hole in Holes) outline.AddRoundRect(WholePixels(canvas, hole), hole.Corner, hole.Corner);
        using var path = outline.Detach();
        canvas.DrawPath(path, painter.FillPaint(Colour));
    }

    // Half covered pixels would show as a line where the hole of one dim meets the edge of another.
    private static SKRect WholePixels(SKCanvas canvas, Hole hole)
    {
        var matrix = canvas.TotalMatrix;
        var pixels = matrix.MapRect(SKRect.Create(hole.X, hole.Y, hole.Width, hole.Height));
        var whole = new SKRect(MathF.Round(pixels.Left), MathF.Round(pixels.Top), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom));
        return matrix.TryInvert(out var back) ? back.MapRect(whole) : whole;
    }
}
