using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>One state of a level in the editor. It never changes: each edit creates a new one.</summary>
public sealed record LevelDraft(CandyLevelData Level)
{
    /// <summary>The comment at the head of the level's file, line by line.</summary>
    public string Comment { get; init; } = "";

    public CandyLevelDifficulty Difficulty { get; init; }

    public Listing Listing { get; init; } = new();

    /// <summary>The legend of the level's file: letters and their meanings. A save keeps them where it can.</summary>
    public IReadOnlyDictionary<string, string> Legend { get; init; } = new Dictionary<string, string>();

    public bool IsSameAs(LevelDraft other) =>
        (Comment, Difficulty, Listing) == (other.Comment, other.Difficulty, other.Listing)
        && (Level == other.Level || Level.IsSameAs(other.Level));
}
