using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>One state of a level in the editor. Nobody changes it: an edit makes the next one.</summary>
public sealed record LevelDraft(CandyLevelData Level)
{
    /// <summary>What its file opens with, a line of text for each line there.</summary>
    public string Comment { get; init; } = "";

    public CandyLevelDifficulty Difficulty { get; init; }

    /// <summary>The letters that its file had chosen, and what they stood for. A save keeps them where it can.</summary>
    public IReadOnlyDictionary<string, string> Legend { get; init; } = new Dictionary<string, string>();

    public bool IsSameAs(LevelDraft other) =>
        (Comment, Difficulty) == (other.Comment, other.Difficulty) && (Level == other.Level || Level.IsSameAs(other.Level));
}
