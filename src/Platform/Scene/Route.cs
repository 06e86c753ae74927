using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>A curved path, whose points are found by their distance from the start.</summary>
public sealed partial class Route
{
    private const int StepsPerCurve = 24;

    public float Length => distances[^1];

    private readonly List<Vector2> points = [];
    private readonly float[] distances;

    private Route(IEnumerable<Vector2> path)
    {
        points.AddRange(path);
        distances = new float[points.Count];
        for (var i = 1; i < points.Count; i++) distances[i] = distances[i - 1] + Vector2.Distance(points[i - 1], points[i]);
    }

    /// <summary>The point at <paramref name="t"/>, from 0 to 1, of a cubic Bézier curve.</summary>
    public static Vector2 GetBezierPosition(Vector2 from, Vector2 leaveTowards, Vector2 arriveFrom, Vector2 to, float t)
    {
        var s = 1 - t;
        return s * s * s * from + 3 * s * s * t * leaveTowards + 3 * s * t * t * arriveFrom + t * t * t * to;
    }

    /// <summary>A smooth path through all the points.</summary>
    public static Route Through(params IReadOnlyList<Vector2> stops)
    {
        if (stops.Count < 2) throw new ArgumentException("A path needs two points at least.", nameof(stops));
        var path = new List<Vector2>();
        for (var i = 0; i < stops.Count - 1; i++)
        {
            // Each curve begins at the last point of the one before.
            for (var step = i == 0 ? 0 : 1; step <= StepsPerCurve; step++) path.Add(PointAfter(stops, i, step / (float)StepsPerCurve));
        }
        return new(path);
    }

    /// <summary>The point after a share of the path, from 0 to 1. Other values continue in a straight line.</summary>
    public Vector2 At(float share)
    {
        var walked = share * Length;
        // If no point has exactly this distance, the search returns the complement of the next point's index.
        var found = Array.BinarySearch(distances, walked);
        var next = Math.Clamp(found < 0 ? ~found : found, 1, points.Count - 1);
        var step = distances[next] - distances[next - 1];
        return step == 0 ? points[next] : Vector2.Lerp(points[next - 1], points[next], (walked - distances[next - 1]) / step);
    }

    /// <summary>Returns the point at <paramref name="t"/>, from 0 to 1, of the Catmull-Rom curve from a stop to the next one.</summary>
    private static Vector2 PointAfter(IReadOnlyList<Vector2> stops, int stop, float t)
    {
        var a = stops[stop];
        var b = stops[stop + 1];
        var before = stop > 0 ? stops[stop - 1] : a - (b - a);
        var after = stop + 2 < stops.Count ? stops[stop + 2] : b + (b - a);
        return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * t * t
            + (3 * a - before - 3 * b + after) * t * t * t);
    }
}
