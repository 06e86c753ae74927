using System.Text.Json.Serialization;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The stored group of a contest. The player comes first, then the rivals.</summary>
public sealed class EventUserClass<TRow>
{
    /// <summary>The start in ticks.</summary>
    public long StartDate { get; set; }

    public string CurrentUserID { get; set; } = GameUtilities.GuestID;

    /// <summary>
    /// <see cref="BaseTime"/> plus the random seconds that set the rivals' pace. Null in a league, like <see cref="BaseTime"/>.
    /// </summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? PlayTimeAtStartTime { get; set; }

    /// <summary>The usual length of the player's sessions when the contest started, in seconds. Only testers see it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? BaseTime { get; set; }

    public List<TRow> eventGrpUsers { get; set; } = [];

    /// <summary>The level at which the player joined. No rival wins more levels than the player had left at that time.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? JoinedAtLevel { get; set; }

    /// <summary>The time at which the player had no level left, in ticks. The rivals stop at that time too.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public long? LastLevelDate { get; set; }
}
