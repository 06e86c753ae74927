using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>The text of a level file, before it is parsed.</summary>
/// <param name="Name">The file's name for messages.</param>
/// <param name="Number">The number of the level in the game; 0 for a designer's own level.</param>
public sealed record LevelText(string Name, string Text, int Number = 0)
{
    /// <exception cref="BrokenLevelException">The level can't be played.</exception>
    public CandyLevelData Read() => LevelReader.Read(Name, Text);
}
