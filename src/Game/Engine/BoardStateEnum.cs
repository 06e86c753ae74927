namespace Dornapel.Game.Engine;

public enum BoardStateEnum
{
    /// <summary>Input is refused for a while.</summary>
    Lock = 0,
    Unlocked = 1,

    /// <summary>Won. This state is final.</summary>
    Complete = 2,

    /// <summary>Out of moves. The play can continue with more moves.</summary>
    Fail = 3,
}
