using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A stored participant of the race.</summary>
public sealed class CarRaceUser : IContestRow
{
    public string UserID { get; set; } = "";
    public string DisplayName { get; set; } = "";
    public int Avtar { get; set; }
    public int Frame { get; set; }
    [JsonPropertyName("StartLevel")] public int StartScore { get; set; }
    [JsonPropertyName("ReachLevel")] public int ReachScore { get; set; }

    /// <summary>The levels won since the track was last shown.</summary>
    public int LevelBeforeAnimation { get; set; }

    public int Rank { get; set; }
    public bool IsClaimed { get; set; }

    /// <summary>The time of reaching the finish, in ticks, or 0 before that.</summary>
    public long FinishedDate { get; set; }

    public int LevelTime { get; set; }
    public string GoogleProfileLink { get; set; } = "";
}
