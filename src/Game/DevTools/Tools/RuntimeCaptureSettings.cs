namespace Dornapel.Game.DevTools;

/// <summary>At which sizes the screen is captured, and where the pictures go.</summary>
public sealed record RuntimeCaptureSettings
{
    public List<ResolutionDef> resolutions { get; init; } = [];

    public int waitFrames { get; init; } = 2;

    public string outputFolder { get; init; } = "MultiResScreenshots";

    public string? screenshotName { get; init; } = "Screenshot";

    /// <summary>False: the game ends after a set.</summary>
    public bool keepPlayModeActive { get; init; } = true;

    public sealed record ResolutionDef(int width, int height, string? name);
}
