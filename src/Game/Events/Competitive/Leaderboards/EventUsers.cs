/*
 * Stores one participant's values in a group's save, where the player's row comes first and the
 * four rivals follow.
 */
using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A stored row of Spring Masters or Bomb Dash.</summary>
public sealed class EventUsers : IContestRow
{
    public string UserID { get; set; } = "";
    public string DisplayName { get; set; } = "";
    public int Avtar { get; set; }
    public int Frame { get; set; }
    public int StartScore { get; set; }
    /// <summary>
    /// The save holds this as EventScore, so the attribute must keep that name.
    /// </summary>
    [JsonPropertyName("EventScore")] public int ReachScore { get; set; }
    public int Rank { get; set; }
    public bool IsClaimed { get; set; }
    public int LevelTime { get; set; }
}
