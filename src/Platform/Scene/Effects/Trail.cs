using System.Numerics;
using SkiaSharp;

namespace Dornapel.Platform.Scene;

/// <summary>A streak behind a moving thing. It is widest at its head, and disappears after a while.</summary>
/// <param name="where">Returns the place of the head in this node's units, or null while there is none.</param>
public sealed class Trail(Func<Vector2?> where) : Node
{
    private const int MaxPoints = 64;

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>The width at the head, in units.</summary>
    public float Thickness { get; set; } = 24;

    /// <summary>The time in seconds for which each point of the streak stays.</summary>
    public double Seconds { get; set; } = 0.25;

    /// <summary>The recent places of the head, the oldest first.</summary>
    private readonly (Vector2 Place, double Time)[] points = new (Vector2, double)[MaxPoints];
    private readonly SKPoint[] outline = new SKPoint[2 * MaxPoints];
    private int count;

    protected override void Paint(Painter painter)
    {
        var now = Clock.Now;
        if (where() is { } head) Lengthen(head, now);
        var expiredCount = 0;
        while (expiredCount < count && now - points[expiredCount].Time >= Seconds) expiredCount++;
        count -= expiredCount;
        Array.Copy(points, expiredCount, points, 0, count);
        if (count < 2) return;

        // The outline runs down one side and back on the other.
        for (var i = 0; i < count; i++)
        {
            // The first point has none before it, and takes the direction of the second.
            var end = Math.Max(i, 1);
            var along = points[end].Place - points[end - 1].Place;
            var halfWidth = Thickness / 2 * i / (count - 1);
            var aside = Vector2.Normalize(new Vector2(-along.Y, along.X)) * halfWidth;
            var left = points[i].Place + aside;
            var right = points[i].Place - aside;
            outline[i] = new(left.X, left.Y);
            outline[2 * count - 1 - i] = new(right.X, right.Y);
        }
        using var builder = new SKPathBuilder();
        builder.AddPoly(outline.AsSpan(0, 2 * count), close: true);
        using var path = builder.Detach();
        painter.LocalCanvas().DrawPath(path, painter.FillPaint(Colour));
    }

    private void Lengthen(Vector2 head, double now)
    {
        if (count > 0 && Vector2.DistanceSquared(points[count - 1].Place, head) < 1) return;
        if (count == MaxPoints)
        {
            count--;
            Array.Copy(points, 1, points, 0, count);
        }
        points[count] = (head, now);
        count++;
    }
}
