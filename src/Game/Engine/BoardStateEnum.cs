namespace Dornapel.Game.Engine;

public enum BoardStateEnum
{
    /// <summary>Input is refused for a while.</summary>
    Lock = 0,
    Unlocked = 1,

    /// <summary>Won. Nothing leads out of it.</summary>
    Complete = 2,

    /// <summary>Out of moves; more moves lead back.</summary>
    Fail = 3,
}
