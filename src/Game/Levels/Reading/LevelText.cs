using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>A level's file before it is read.</summary>
/// <param name="Name">What the messages call it.</param>
/// <param name="Number">The level that it is in the game; 0 for somebody's own.</param>
public sealed record LevelText(string Name, string Text, int Number = 0)
{
    /// <exception cref="BrokenLevelException">The level can't be played.</exception>
    public CandyLevelData Read() => LevelReader.Read(Name, Text);
}
