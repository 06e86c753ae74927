namespace Dornapel.Game.Levels.Data;

/// <summary>The numbers are stored in level files.</summary>
public enum SuperRocketDirection
{
    None = 0,
    Up = 1,
    Right = 2,
    Down = 3,
    Left = 4,
}
