using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>One state of a level in the editor. It never changes: each edit creates a new one.</summary>
public sealed record LevelDraft(CandyLevelData Level)
{
    /// <summary>The comment at the head of the level's file, without its slashes.</summary>
    public string Comment { get; init; } = "";

    public CandyLevelDifficulty Difficulty { get; init; }

    public Listing Listing { get; init; } = new();

    /// <summary>The legend of the level's file: letters and their meanings. Saving the file keeps them where possible.</summary>
    public IReadOnlyDictionary<string, string> Legend { get; init; } = new Dictionary<string, string>();

    // No edit changes the legend.
    public bool IsSameAs(LevelDraft other) =>
        (Comment, Difficulty, Listing) == (other.Comment, other.Difficulty, other.Listing)
        && (Level == other.Level || Level.IsSameAs(other.Level));
}
