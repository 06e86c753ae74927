namespace Dornapel.Game.Levels;

/// <summary>How well the player is doing, judged by their last plays.</summary>
public enum Match3LevelResultType
{
    None = 0,
    Win = 1,
    EasyWin = 2,
    LastMoveWin = 3,
    Lose = -1,
    LosesInRow = -2,
    Quit = 10,
}
