namespace Dornapel.Game.Editor;

/// <summary>The palettes, in the order of their keys.</summary>
public enum EditorSection
{
    Squares,
    Sweets,
    Obstacles,
    Blocks,
    Spawns,
    Exits,
    Portals,
    Switches,
    Areas,
    Lesson,
}
