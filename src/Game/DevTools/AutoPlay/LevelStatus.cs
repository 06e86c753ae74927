namespace Dornapel.Game.DevTools;

/// <summary>The moment of a level at which a picture is taken.</summary>
public enum LevelStatus
{
    LevelStart = 0,
    CompletedLevels = 1,
    FailedLevels = 2,
    SkipLevel = 3,
}
