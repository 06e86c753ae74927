using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The player or a rival in a contest without ranks. An <see cref="EventUserClass{TRow}"/> stores all of them.</summary>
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
