namespace Dornapel.Platform.Clips;

/// <summary>How one part of a thing moves during a clip. A missing track leaves that value at rest.</summary>
public sealed record PartMotion
{
    public Track? X { get; init; }

    public Track? Y { get; init; }

    public Track? ScaleX { get; init; }

    public Track? ScaleY { get; init; }

    /// <summary>Degrees, counter-clockwise.</summary>
    public Track? Turn { get; init; }

    public Track? Opacity { get; init; }

    /// <summary>How white it flashes: 1 leaves nothing but its shape.</summary>
    public Track? Light { get; init; }

    /// <summary>Which picture the part shows from which time on.</summary>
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
