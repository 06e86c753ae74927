/*
 * Finds the device family once, when CurrentPlatform is initialised, and keeps the answer while
 * the process runs.
 */
namespace Dornapel.Game.Foundation;

public static class PlatformDetector
{
    public static GamePlatform CurrentPlatform { get; } = Detect();

    private static GamePlatform Detect()
    {
        if (OperatingSystem.IsAndroid()) return GamePlatform.Android;
        return OperatingSystem.IsIOS() ? GamePlatform.iOS : GamePlatform.Windows;
    }
}
