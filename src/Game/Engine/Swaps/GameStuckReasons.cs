namespace Dornapel.Game.Engine;

/// <summary>The reasons why a player may have been stuck. Reports contain the names.</summary>
public enum GameStuckReasons
{
    None = 0,
    WrongSwap = 1,
    UserInterationStuck = 2,
    EmptyPosForSwipe = 3,
    BoardSwapPosLocks = 4,
    MultiShuffle = 5,
    MultiShuffle5Times = 6,
}
