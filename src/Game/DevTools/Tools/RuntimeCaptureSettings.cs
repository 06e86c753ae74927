using Dornapel.Game.Foundation;

namespace Dornapel.Game.DevTools;

/// <summary>The sizes at which the screen is captured, and the place of the pictures.</summary>
public sealed record RuntimeCaptureSettings : IFigures
{
    public static string File => CaptureRunner.SettingsFile;

    public List<ResolutionDef> resolutions { get; init; } = [];

    public int waitFrames { get; init; } = 2;

    public string outputFolder { get; init; } = "MultiResScreenshots";

    public string? screenshotName { get; init; } = "Screenshot";

    /// <summary>If false, the game quits after the capture.</summary>
    public bool keepPlayModeActive { get; init; } = true;

    public IEnumerable<string> Faults() => resolutions
        .Where(size => Math.Min(size.width, size.height) < 1 || Math.Max(size.width, size.height) > CaptureRunner.MaxSide)
        .Select(size => $"resolutions: {size.width}x{size.height} isn't a valid size. Each side has 1 to {CaptureRunner.MaxSide} pixels.");

    public sealed record ResolutionDef(int width, int height, string? name);
}
