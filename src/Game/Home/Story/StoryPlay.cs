namespace Dornapel.Game.Home;

/// <summary>Only <see cref="TypeWriter"/> types a line out; the others show it at once.</summary>
public enum StoryPlay
{
    Normal = 0,
    Auto = 1,
    Tap = 2,
    TypeWriter = 3,
}
