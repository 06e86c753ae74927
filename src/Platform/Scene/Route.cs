using System.Numerics;

namespace Dornapel.Platform.Scene;

/// <summary>A curved path with a constant speed.</summary>
public sealed partial class Route
{
    private const int StepsPerCurve = 24;

    public float Length => lengths[^1];

    private readonly List<Vector2> points = [];
    private readonly float[] lengths;

    private Route(IEnumerable<Vector2> way)
    {
        points.AddRange(way);
        lengths = new float[points.Count];
        for (var i = 1; i < points.Count; i++) lengths[i] = lengths[i - 1] + Vector2.Distance(points[i - 1], points[i]);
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
        return new(Enumerable.Range(0, stops.Count - 1).SelectMany(i => Steps().Skip(i == 0 ? 0 : 1).Select(t =>
        {
            var a = stops[i];
            var b = stops[i + 1];
            var before = i > 0 ? stops[i - 1] : a - (b - a);
            var after = i + 2 < stops.Count ? stops[i + 2] : b + (b - a);
            return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * t * t
                + (3 * a - before - 3 * b + after) * t * t * t);
        })));
    }

    /// <summary>The point after a share of the path, from 0 to 1. Other values continue in a straight line.</summary>
    public Vector2 At(float share)
    {
        var walked = share * Length;
        var next = Math.Clamp(Array.BinarySearch(lengths, walked) is var place && place < 0 ? ~place : place, 1, points.Count - 1);
        var step = lengths[next] - lengths[next - 1];
        return step == 0 ? points[next] : Vector2.Lerp(points[next - 1], points[next], (walked - lengths[next - 1]) / step);
    }

    private static IEnumerable<float> Steps() => Enumerable.Range(0, StepsPerCurve + 1).Select(i => i / (float)StepsPerCurve);
}
