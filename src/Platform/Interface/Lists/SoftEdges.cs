using Dornapel.Platform.Scene;
using SkiaSharp;

namespace Dornapel.Platform.Interface;

/// <summary>Fades out the content of a scroll view at each edge that has more behind it.</summary>
internal sealed class SoftEdges : Node
{
    private static readonly SKColor[] Colours = [SKColors.Transparent, SKColors.White];

    private readonly ScrollView view;

    public SoftEdges(ScrollView view)
    {
        this.view = view;
        Pivot = TopLeft;
    }

    /// <summary>Starts the layer that this node fades at its edges. The painter ends the layer after the scroll view.</summary>
    public static void Begin(Painter painter) => painter.LocalCanvas().SaveLayer();

    protected override void Paint(Painter painter)
    {
        if (view.End <= 0) return;
        var canvas = painter.LocalCanvas();
        using var paint = new SKPaint { BlendMode = SKBlendMode.DstIn };
        var end = view.IsHorizontal ? new SKPoint(view.Width, 0) : new SKPoint(0, view.Height);
        Fade(canvas, paint, new(0, 0), end, Math.Min(view.SoftEdge, view.Offset));
        Fade(canvas, paint, end, new(0, 0), Math.Min(view.SoftEdge, view.End - view.Offset));
    }

    private void Fade(SKCanvas canvas, SKPaint paint, SKPoint edge, SKPoint towards, float depth)
    {
        if (depth <= 0) return;
        var length = view.IsHorizontal ? view.Width : view.Height;
        var inner = new SKPoint(edge.X + (towards.X - edge.X) * depth / length, edge.Y + (towards.Y - edge.Y) * depth / length);
        using var shader = SKShader.CreateLinearGradient(edge, inner, Colours, SKShaderTileMode.Clamp);
        paint.Shader = shader;
        // The rectangle begins a little beyond the edge, so that no half-covered pixel is left there.
        const float unitsBeyond = 4;
        var corner = edge + new SKPoint((edge.X - inner.X) * unitsBeyond / depth, (edge.Y - inner.Y) * unitsBeyond / depth);
        var oppositeCorner = inner + (view.IsHorizontal ? new SKPoint(0, view.Height) : new SKPoint(view.Width, 0));
        canvas.DrawRect(new SKRect(corner.X, corner.Y, oppositeCorner.X, oppositeCorner.Y).Standardized, paint);
    }
}
