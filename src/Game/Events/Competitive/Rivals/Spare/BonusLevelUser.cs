using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A row for a contest in a bonus level, which isn't ranked. An <see cref="EventUserClass{TRow}"/> stores its group.</summary>
public class BonusLevelUser : IBotData
{
    public string UserID { get; set; } = "";

    public string DisplayName { get; set; } = "";

    public int Avtar { get; set; }

    public int Frame { get; set; }

    public int StartScore { get; set; }

    [JsonPropertyName("RoundScore")] public int ReachScore { get; set; }

    public bool IsClaimed { get; set; }

    public int LevelTime { get; set; }
}
