namespace Dornapel.Game.Board;

public enum SquareEnum
{
    /// <summary>A hole in the board, or a square of its margin.</summary>
    None = 0,
    Base = 1,
}
