namespace Dornapel.Game.Home;

/// <summary>When the next line follows: after a press, after some time, or at once.</summary>
public enum StoryFlow
{
    Tap = 0,
    Auto = 1,
    Skip = 2,
}
