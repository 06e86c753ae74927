namespace Dornapel.Platform.Scene;

/// <summary>
/// A group of particles that fly apart. Lengths are in units, times in seconds, and angles in degrees counter-clockwise.
/// </summary>
public sealed record Burst
{
    /// <summary>Each particle shows one of these pictures, chosen at random.</summary>
    public required string[] Pictures { get; init; }

    /// <summary>The number of particles that start together.</summary>
    public int Count { get; init; }

    /// <summary>The number of particles that a <see cref="Shower"/> emits in a second.</summary>
    public float Rate { get; init; } = 30;

    public Spread Life { get; init; } = 0.5f;

    /// <summary>The distance from the middle at which a particle starts.</summary>
    public Spread Distance { get; init; }

    /// <summary>The direction in which a particle starts: 0 is right, 90 is up.</summary>
    public Spread Direction { get; init; } = new(0, 360);

    public Spread Speed { get; init; }

    /// <summary>The resistance of the air. At 1, particles lose about two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    /// <summary>The speed that particles gain downwards in each second. Below 0 they rise.</summary>
    public float Gravity { get; init; }

    public Spread Size { get; init; } = 32;

    /// <summary>The shares of their size that particles have at the beginning and at the end of their life.</summary>
    public Spread Growth { get; init; } = 1;

    /// <summary>The angle at which a particle's picture starts.</summary>
    public Spread Turn { get; init; }

    /// <summary>The speed at which a particle turns, in degrees a second.</summary>
    public Spread Spin { get; init; }

    public float Opacity { get; init; } = 1;

    /// <summary>Whether particles brighten what lies behind them instead of covering it.</summary>
    public bool IsLight { get; init; }

    /// <summary>The last share of their life, in which particles fade out.</summary>
    public float Fade { get; init; } = 0.4f;
}
