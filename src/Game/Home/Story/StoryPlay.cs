namespace Dornapel.Game.Home;

/// <summary>How a line of a dialogue appears. Only <see cref="TypeWriter"/> types the line out; all other values show it at once.</summary>
public enum StoryPlay
{
    Normal = 0,
    Auto = 1,
    Tap = 2,
    TypeWriter = 3,
}
