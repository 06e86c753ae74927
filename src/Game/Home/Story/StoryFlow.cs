namespace Dornapel.Game.Home;

/// <summary>What leads from a line to the next: a press, some time, or nothing at all.</summary>
public enum StoryFlow
{
    Tap = 0,
    Auto = 1,
    Skip = 2,
}
