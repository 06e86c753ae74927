namespace Dornapel.Platform.Scene;

/// <summary>How a handful of particles flies apart. Lengths are units, times seconds, angles degrees counter-clockwise.</summary>
public sealed record Burst
{
    /// <summary>Each particle shows one of these.</summary>
    public required string[] Pictures { get; init; }

    /// <summary>How many fly at once.</summary>
    public int Count { get; init; }

    /// <summary>How many a second come out of a <see cref="Shower"/>.</summary>
    public float Rate { get; init; } = 30;

    public Spread Life { get; init; } = 0.5f;

    /// <summary>Where they begin: this far from the middle.</summary>
    public Spread Distance { get; init; }

    /// <summary>Where they fly: 0 is right, 90 is up.</summary>
    public Spread Direction { get; init; } = new(0, 360);

    public Spread Speed { get; init; }

    /// <summary>How quickly the air slows them: at 1 they lose about two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    /// <summary>Units a second, gained each second; below 0 they rise.</summary>
    public float Gravity { get; init; }

    public Spread Size { get; init; } = 32;

    /// <summary>From this share of their size at the beginning to that at the end.</summary>
    public Spread Growth { get; init; } = 1;

    public Spread Turn { get; init; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; init; }

    public float Opacity { get; init; } = 1;

    /// <summary>Brightens what lies below instead of covering it.</summary>
    public bool IsLight { get; init; }

    /// <summary>The last share of their life, in which they fade.</summary>
    public float Fade { get; init; } = 0.4f;
}
