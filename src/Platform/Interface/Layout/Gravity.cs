namespace Dornapel.Platform.Interface;

/// <summary>The vertical alignment of things that are shorter than their room.</summary>
public enum Gravity
{
    Middle,
    Top,
    Bottom,
}
