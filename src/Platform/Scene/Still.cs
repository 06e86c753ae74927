using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>The cached picture of a node and its children.</summary>
internal sealed class Still : IDisposable
{
    /// <summary>Room for outlines and shadows outside the node.</summary>
    private const float Margin = 24;

    /// <summary>Whether the picture was shown since this property was last reset.</summary>
    public bool WasShown { get; set; }

    private Shot? shot;
    private Shot next;
    private bool isUpToDate;

    /// <summary>Whether the picture still shows the node as it is, at this size.</summary>
    public bool IsUpToDate(GRRecordingContext? context, Vector2 size, float detail) =>
        isUpToDate && shot is { } last && last.Fits(context, size, detail);

    public void MarkOutdated() => isUpToDate = false;

    /// <summary>Starts a new picture. <paramref name="toPixels"/> converts the node's units to the picture's pixels.</summary>
    public SKSurface Begin(GRRecordingContext? context, Vector2 size, float detail, out Matrix3x2 toPixels)
    {
        var margin = (int)MathF.Ceiling(Margin * detail);
        next = new Shot(context, size, detail, margin);
        toPixels = Matrix3x2.CreateScale(detail) * Matrix3x2.CreateTranslation(margin, margin);
        var info = new SKImageInfo((int)MathF.Ceiling(size.X * detail) + 2 * margin, (int)MathF.Ceiling(size.Y * detail) + 2 * margin);
        return (context is null ? SKSurface.Create(info) : SKSurface.Create(context, budgeted: true, info))
            ?? throw new InvalidOperationException($"A thing of {size.X} x {size.Y} units is too large to be kept as one picture.");
    }

    /// <param name="isComplete">False if some art wasn't ready. The last complete picture is then kept until a new one is complete.</param>
    /// <param name="solid">The part without transparent pixels.</param>
    public void Finish(SKSurface drawn, bool isComplete, SKRect solid)
    {
        var keepsOld = !isComplete && shot is { IsComplete: true } last && last.Context == next.Context;
        if (!keepsOld)
        {
            shot?.Image.Dispose();
            shot = next with { Image = drawn.Snapshot(), IsComplete = isComplete, Solid = solid };
        }
        isUpToDate = isComplete;
        drawn.Dispose();
    }

    /// <param name="visible">The part of the screen that is being drawn.</param>
    /// <param name="isSolid">
    /// Whether opaque pixels cover all of <paramref name="visible"/>. Less than a pixel may be missing at each edge.
    /// </param>
    public SKImage Show(Matrix3x2 nodeToScreen, SKRectI visible, out Matrix3x2 pictureToScreen, out bool isSolid)
    {
        WasShown = true;
        var last = shot!.Value;
        var solid = last.Solid;
        pictureToScreen = Matrix3x2.CreateTranslation(new Vector2(-last.Margin)) * Matrix3x2.CreateScale(1 / last.Detail) * nodeToScreen;
        var from = Vector2.Transform(new(solid.Left, solid.Top), pictureToScreen);
        var to = Vector2.Transform(new(solid.Right, solid.Bottom), pictureToScreen);
        var isUpright = pictureToScreen is { M12: 0, M21: 0 };
        isSolid = !solid.IsEmpty && isUpright
            && from.X < visible.Left + 1 && from.Y < visible.Top + 1 && to.X > visible.Right - 1 && to.Y > visible.Bottom - 1;
        return last.Image;
    }

    public void Dispose()
    {
        shot?.Image.Dispose();
        shot = null;
    }

    private readonly record struct Shot(GRRecordingContext? Context, Vector2 Size, float Detail, int Margin)
    {
        public SKImage Image { get; init; } = null!;

        public bool IsComplete { get; init; }

        public SKRect Solid { get; init; }

        public bool Fits(GRRecordingContext? context, Vector2 size, float detail) => Context == context && Size == size && Detail == detail;
    }
}
