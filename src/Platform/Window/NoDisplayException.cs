namespace Dornapel.Platform.Window;

/// <summary>There is no screen to open a window on.</summary>
public sealed class NoDisplayException(string cause) : Exception($"No display was found to open a window on ({cause}).");
