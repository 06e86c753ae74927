namespace Dornapel.Game.Levels;

/// <summary>How a play ended.</summary>
public enum LevelResultType
{
    None = -1,
    Lose = 0,
    Win = 1,
    Quit = 2,
    Undefined = 3,
}
