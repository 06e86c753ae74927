namespace Dornapel.Game.Engine;

/// <summary>Why a player may not have got on. Reports carry the names.</summary>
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
