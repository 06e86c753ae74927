namespace Dornapel.Game.Levels.Data;

/// <summary>The direction of a line of squares, from its first one. The numbers are stored in level files.</summary>
public enum BlockDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
}
