namespace Dornapel.Game.Editor;

/// <summary>The groups of boards by which the library can be filtered.</summary>
public enum ShapeType
{
    None = 0,

    /// <summary>A full rectangle.</summary>
    ShapeType1 = 1,

    /// <summary>A rectangle with squares missing at its edges.</summary>
    ShapeType2 = 2,

    /// <summary>A board with holes.</summary>
    ShapeType3 = 3,

    /// <summary>A board with several areas.</summary>
    ShapeType4 = 4,
}
