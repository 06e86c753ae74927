namespace Dornapel.Game.Editor;

/// <summary>The groups into which the library sorts boards.</summary>
public enum ShapeType
{
    None = 0,

    /// <summary>A whole rectangle.</summary>
    ShapeType1 = 1,

    /// <summary>Cut at its edges.</summary>
    ShapeType2 = 2,

    /// <summary>With holes.</summary>
    ShapeType3 = 3,

    /// <summary>Of several areas.</summary>
    ShapeType4 = 4,
}
