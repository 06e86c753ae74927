using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>One state of a level in the editor. Nobody changes it: an edit makes the next one.</summary>
public sealed record LevelDraft(CandyLevelData Level)
{
    /// <summary>What its file opens with, a line of text for each line there.</summary>
    public string Comment { get; init; } = "";

    public CandyLevelDifficulty Difficulty { get; init; }

    public Listing Listing { get; init; } = new();

    /// <summary>The letters that its file had chosen, and what they stood for. A save keeps them where it can.</summary>
    public IReadOnlyDictionary<string, string> Legend { get; init; } = new Dictionary<string, string>();

    public bool IsSameAs(LevelDraft other) =>
        (Comment, Difficulty, Listing) == (other.Comment, other.Difficulty, other.Listing)
        && (Level == other.Level || Level.IsSameAs(other.Level));
}
