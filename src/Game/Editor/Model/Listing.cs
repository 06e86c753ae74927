using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>A level's entry in the list of levels: its owner, its group, and the players it is meant for.</summary>
public sealed record Listing(string Owner = "", string Group = "", CandyLevelTypeEnum Type = default)
{
    /// <summary>The level's number in the list; 0 while it is not listed.</summary>
    public int Id { get; init; }
}
