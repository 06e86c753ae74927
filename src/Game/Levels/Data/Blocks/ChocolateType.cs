namespace Dornapel.Game.Levels.Data;

/// <summary>How a box of chocolates lies. The numbers are stored in level files.</summary>
public enum ChocolateType
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,
}
