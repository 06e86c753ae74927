using Dornapel.Game.Foundation;

namespace Dornapel.Game.DevTools;

/// <summary>At which sizes the screen is captured, and where the pictures go.</summary>
public sealed record RuntimeCaptureSettings : IFigures
{
    public static string File => CaptureRunner.SettingsFile;

    public List<ResolutionDef> resolutions { get; init; } = [];

    public int waitFrames { get; init; } = 2;

    public string outputFolder { get; init; } = "MultiResScreenshots";

    public string? screenshotName { get; init; } = "Screenshot";

    /// <summary>False: the game ends after a set.</summary>
    public bool keepPlayModeActive { get; init; } = true;

    public IEnumerable<string> Faults() => resolutions
        .Where(size => Math.Min(size.width, size.height) < 1 || Math.Max(size.width, size.height) > CaptureRunner.Largest)
        .Select(size => $"resolutions: {size.width}x{size.height} is no size. Each side has 1 to {CaptureRunner.Largest} pixels.");

    public sealed record ResolutionDef(int width, int height, string? name);
}
