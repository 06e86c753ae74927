namespace Dornapel.Game.App;

/// <summary>Why a player could not get on. A report bears the name.</summary>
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
