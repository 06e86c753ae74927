/*
 * Ends GameWindow's constructor when SDL can't start or open a window.
 */
namespace Dornapel.Platform.Window;

public sealed class NoDisplayException(string cause) : Exception($"No display was found to open a window on ({cause}).");
