namespace Dornapel.Game.Editor;

/// <summary>The groups into which the library sorts boards.</summary>
public enum ShapeType
{
    None = 0,
    Rectangle = 1,
    Outline = 2,
    Holes = 3,
    Areas = 4,
}
