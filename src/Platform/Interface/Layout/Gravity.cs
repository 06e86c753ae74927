namespace Dornapel.Platform.Interface;

/// <summary>Where things stand that are lower than their room.</summary>
public enum Gravity
{
    Middle,
    Top,
    Bottom,
}
