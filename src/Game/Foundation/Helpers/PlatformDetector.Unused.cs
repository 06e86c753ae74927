namespace Dornapel.Game.Foundation;

public static class PlatformDetector
{
    public static GamePlatform CurrentPlatform { get; } =
        OperatingSystem.IsAndroid() ? GamePlatform.Android : OperatingSystem.IsIOS() ? GamePlatform.iOS : GamePlatform.Windows;
}
