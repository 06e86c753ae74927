namespace Dornapel.Game.Editor;

/// <summary>The palettes. The keys 1 to 9 and 0 open them in this order.</summary>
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
