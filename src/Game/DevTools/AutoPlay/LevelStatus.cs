namespace Dornapel.Game.DevTools;

/// <summary>The moment at which the robot takes a picture: when a level starts, is won, is lost or is skipped.</summary>
public enum LevelStatus
{
    LevelStart = 0,
    CompletedLevels = 1,
    FailedLevels = 2,
    SkipLevel = 3,
}
