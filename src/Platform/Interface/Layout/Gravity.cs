namespace Dornapel.Platform.Interface;

/// <summary>The vertical alignment of a node in a taller space.</summary>
public enum Gravity
{
    Middle,
    Top,
    Bottom,
}
