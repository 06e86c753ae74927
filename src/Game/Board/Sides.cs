namespace Dornapel.Game.Board;

/// <summary>Sides of a square.</summary>
[Flags]
public enum Sides
{
    None = 0,
    Up = 1,
    Down = 2,
    Left = 4,
    Right = 8,
}
