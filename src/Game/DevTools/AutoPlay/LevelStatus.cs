namespace Dornapel.Game.DevTools;

/// <summary>At which moment of a level a picture is taken.</summary>
public enum LevelStatus
{
    LevelStart = 0,
    CompletedLevels = 1,
    FailedLevels = 2,
    SkipLevel = 3,
}
