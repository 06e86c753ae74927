namespace Dornapel.Game.Foundation;

/// <summary>The families of devices. Every desktop counts as Windows.</summary>
public enum GamePlatform
{
    Android = 0,
    iOS = 1,
    Windows = 2,
}
