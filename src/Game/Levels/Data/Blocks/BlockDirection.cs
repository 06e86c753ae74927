namespace Dornapel.Game.Levels.Data;

/// <summary>Where a line of squares leads from its first one. The numbers stand in level files.</summary>
public enum BlockDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
}
