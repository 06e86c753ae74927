using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A row for a contest in a level of the season pass. Its group is an <see cref="EventUserClass{TRow}"/>.</summary>
public sealed class RiveZuraLevelUser : IContestRow
{
    public string UserID { get; set; } = "";

    public string DisplayName { get; set; } = "";

    public int Avtar { get; set; }

    public int Frame { get; set; }

    public int StartScore { get; set; }

    [JsonPropertyName("RoundScore")] public int ReachScore { get; set; }

    public int Rank { get; set; }

    public bool IsClaimed { get; set; }

    public int LevelTime { get; set; }
}
