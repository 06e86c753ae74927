namespace Dornapel.Game.Board;

/// <summary>The items that can jump into a running level: extra moves and special sweets.</summary>
public enum JumpObjType
{
    Move = 1,
    Bomb = 2,
    Propeller = 3,
    MultiColorBooster = 4,
    RocketHorizontal = 5,
    RocketVertical = 6,
}
