namespace Dornapel.Platform.Clips;

/// <summary>The motion of one part during a clip. A missing track leaves its value at rest.</summary>
public sealed record PartMotion
{
    public Track? X { get; init; }

    public Track? Y { get; init; }

    public Track? ScaleX { get; init; }

    public Track? ScaleY { get; init; }

    /// <summary>The angle in degrees, counter-clockwise.</summary>
    public Track? Turn { get; init; }

    public Track? Opacity { get; init; }

    /// <summary>The strength of a white flash over the part, from 0 to 1. At 1 only the part's shape is visible.</summary>
    public Track? Light { get; init; }

    /// <summary>The pictures of the part, each with the time from which it is shown.</summary>
    public IReadOnlyList<(double Time, string Name)> Pictures { get; init; } = [];

    public Pose At(double time) => new(
        X?.At(time) ?? 0,
        Y?.At(time) ?? 0,
        ScaleX?.At(time) ?? 1,
        ScaleY?.At(time) ?? 1,
        Turn?.At(time) ?? 0,
        Opacity?.At(time) ?? 1,
        Light?.At(time) ?? 0,
        PictureAt(time));

    private string? PictureAt(double time)
    {
        string? picture = null;
        foreach (var (from, name) in Pictures)
            if (from <= time) picture = name;
        return picture;
    }
}
