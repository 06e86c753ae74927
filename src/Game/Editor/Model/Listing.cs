using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>What the list of levels says of one: who looks after it, what it belongs to, and whom it is for.</summary>
public sealed record Listing(string Owner = "", string Group = "", CandyLevelTypeEnum Type = default)
{
    /// <summary>Its number in the list; 0 while it is not listed.</summary>
    public int Id { get; init; }
}
