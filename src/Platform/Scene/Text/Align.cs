namespace Dornapel.Platform.Scene;

/// <summary>Where lines of a text stand in their room.</summary>
public enum Align
{
    Middle,
    Left,
    Right,
}
