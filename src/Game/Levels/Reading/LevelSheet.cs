using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>
/// A level as a designer writes it: the board as rows of letters, and beside them any field of the stored form.
/// docs/levels.md describes it.
/// </summary>
public sealed class LevelSheet : CandyLevelData
{
    /// <summary>The rows of the board, from the top. Each letter is a square, and a blank is a hole.</summary>
    public List<string> board { get; set; } = [];

    /// <summary>Further maps of the same size, for squares with several things, such as ice below a box. A dot adds nothing.</summary>
    public List<List<string>> over { get; set; } = [];

    /// <summary>The meaning of letters, in words.</summary>
    public Dictionary<string, string> legend { get; set; } = [];

    /// <summary>The patterns of spawners, by the letter of their squares.</summary>
    public Dictionary<string, CandySpawnPatternTypeData> spawners { get; set; } = [];

    /// <summary>Blocks by letter. The letter fills every square that the block covers.</summary>
    public Dictionary<string, BlockSheet> blocks { get; set; } = [];

    public int moves { get; set; }

    public Dictionary<Match3TargetItemEnum, int> goals { get; set; } = [];

    /// <summary>The moves that the player is shown one after another, each with the key of the text that the baker says.</summary>
    public Dictionary<string, string> lesson { get; set; } = [];

    /// <summary>The sweets that fall, by their letters.</summary>
    public string colours { get; set; } = "bgypo";

    [JsonExtensionData]
    public Dictionary<string, JsonElement>? Unknown { get; set; }
}
