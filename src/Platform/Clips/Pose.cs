namespace Dornapel.Platform.Clips;

/// <summary>The position and look of a part at one moment of a clip, relative to its rest.</summary>
public readonly record struct Pose(
    double X, double Y, double ScaleX, double ScaleY, double Turn, double Opacity, double Light, string? Picture)
{
    public static readonly Pose Rest = new(X: 0, Y: 0, ScaleX: 1, ScaleY: 1, Turn: 0, Opacity: 1, Light: 0, Picture: null);
}
