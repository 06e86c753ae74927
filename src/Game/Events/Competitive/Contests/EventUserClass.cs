using System.Text.Json.Serialization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The stored group of a contest: the player first, then his rivals.</summary>
public sealed class EventUserClass<TRow>
{
    /// <summary>In ticks.</summary>
    public long StartDate { get; set; }

    public string CurrentUserID { get; set; } = GameUtilities.GuestID;

    /// <summary>These two say how the rivals' pace came about. A league has neither.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? PlayTimeAtStartTime { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? BaseTime { get; set; }

    public List<TRow> eventGrpUsers { get; set; } = [];

    /// <summary>The level at which the player has joined. No rival wins more levels than there were from there on.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? JoinedAtLevel { get; set; }

    /// <summary>In ticks: since then the player has no level left. His rivals stop there too.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public long? LastLevelDate { get; set; }
}
