namespace Dornapel.Platform.Time;

/// <summary>Maps the progress of a motion, from 0 to 1, to its eased progress.</summary>
public delegate double Easer(double t);

/// <summary>The easing curves of every tween and clip.</summary>
public static class AutoEase
{
    public static readonly Easer Linear = t => t;
    public static readonly Easer QuadIn = t => t * t;
    public static readonly Easer QuadOut = Reverse(QuadIn);
    public static readonly Easer QuadInOut = InOut(QuadIn, QuadOut);
    public static readonly Easer CubeIn = t => t * t * t;
    public static readonly Easer CubeOut = Reverse(CubeIn);
    public static readonly Easer CubeInOut = InOut(CubeIn, CubeOut);
    public static readonly Easer BackIn = t => t * t * (2.70158 * t - 1.70158);
    public static readonly Easer BackOut = Reverse(BackIn);
    public static readonly Easer BackInOut = InOut(BackIn, BackOut);
    public static readonly Easer ExpoIn = t => Math.Pow(2, 10 * (t - 1));
    public static readonly Easer ExpoOut = Reverse(ExpoIn);
    public static readonly Easer ExpoInOut = InOut(ExpoIn, ExpoOut);
    public static readonly Easer SineIn = t => 1 - Math.Cos(t * Math.PI / 2);
    public static readonly Easer SineOut = t => Math.Sin(t * Math.PI / 2);
    public static readonly Easer SineInOut = t => 0.5 - Math.Cos(t * Math.PI) / 2;
    public static readonly Easer ElasticOut = t => Math.Pow(2, -10 * t) * Math.Sin((t - 0.075) * 2 * Math.PI / 0.3) + 1;
    public static readonly Easer ElasticIn = Reverse(ElasticOut);
    public static readonly Easer ElasticInOut = InOut(ElasticIn, ElasticOut);

    /// <summary>Falls to the end and bounces three times. It has no <see cref="AutoEaseType"/>.</summary>
    public static readonly Easer BounceOut = t =>
    {
        // The fall and the bounces are parabolas, each shorter and flatter than the one before.
        var x = t * 2.75;
        return x switch
        {
            < 1 => Math.Pow(x, 2),
            < 2 => Math.Pow(x - 1.5, 2) + 0.75,
            < 2.5 => Math.Pow(x - 2.25, 2) + 0.9375,
            _ => Math.Pow(x - 2.625, 2) + 0.984375,
        };
    };

    private static readonly Easer[] Curves =
    [
        Linear, QuadIn, QuadOut, QuadInOut, CubeIn, CubeOut, CubeInOut, BackIn, BackOut, BackInOut,
        ExpoIn, ExpoOut, ExpoInOut, SineIn, SineOut, SineInOut, ElasticIn, ElasticOut, ElasticInOut,
    ];

    /// <summary>Returns the curve of a type, or <see cref="Linear"/> for an unknown number.</summary>
    public static Easer FromType(AutoEaseType type) =>
        (uint)type < (uint)Curves.Length ? Curves[(int)type] : Linear;

    private static Easer Reverse(Easer ease) => t => 1 - ease(1 - t);

    private static Easer InOut(Easer into, Easer outOf) =>
        t => t <= 0.5 ? into(2 * t) / 2 : outOf(2 * t - 1) / 2 + 0.5;
}
