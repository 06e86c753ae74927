using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>The picture that a node keeps of itself and its children.</summary>
internal sealed class Still : IDisposable
{
    /// <summary>Outlines and shadows reach a little over the edge.</summary>
    private const float Margin = 24;

    public SKImage? Image { get; private set; }

    /// <summary>From the node's units to pixels of the picture.</summary>
    public Matrix3x2 Inward => Matrix3x2.CreateScale(detail) * Matrix3x2.CreateTranslation(margin, margin);

    public Matrix3x2 Outward => Matrix3x2.CreateTranslation(-margin, -margin) * Matrix3x2.CreateScale(1 / detail);

    private GRRecordingContext? context;
    private Vector2 size;
    private float detail;
    private int margin;
    private bool isGood;

    public bool IsGood(GRRecordingContext? on, Vector2 room, float pixelsPerUnit) =>
        isGood && context == on && size == room && detail == pixelsPerUnit;

    public void Spoil() => isGood = false;

    public SKSurface Begin(GRRecordingContext? on, Vector2 room, float pixelsPerUnit)
    {
        Dispose();
        (context, size, detail) = (on, room, pixelsPerUnit);
        margin = (int)MathF.Ceiling(Margin * detail);
        var info = new SKImageInfo((int)MathF.Ceiling(room.X * detail) + 2 * margin, (int)MathF.Ceiling(room.Y * detail) + 2 * margin);
        return (on is null ? SKSurface.Create(info) : SKSurface.Create(on, budgeted: true, info))
            ?? throw new InvalidOperationException($"A thing of {room.X} x {room.Y} units is too large to be kept as one picture.");
    }

    /// <param name="drawn">What was drawn.</param>
    /// <param name="isComplete">False when pictures were missing: it will be drawn again.</param>
    public void Finish(SKSurface drawn, bool isComplete)
    {
        Image = drawn.Snapshot();
        isGood = isComplete;
        drawn.Dispose();
    }

    public void Dispose()
    {
        Image?.Dispose();
        Image = null;
        isGood = false;
    }
}
