using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Team;

/// <summary>The player's data for one period of a team event: the player, the team, and the members' points.</summary>
public abstract class TeamRecord
{
    [JsonPropertyOrder(-3)] public long StartDate { get; set; }
    [JsonPropertyOrder(-2)] public string CurrentUserID { get; set; } = "";
    [JsonPropertyOrder(-1)] public string TeamId { get; set; } = "";

    /// <summary>The members, ordered by id so that equal points are ranked alike on every member's screen.</summary>
    [JsonPropertyOrder(1)] public List<TeamTournamentUser> eventGrpUsers { get; set; } = [];

    /// <summary>Whether the team has had enough members at some time in the period.</summary>
    [JsonPropertyOrder(3)] public bool IsAdmitted { get; set; }

    /// <summary>Whether the period is over and its final standings have been fetched.</summary>
    [JsonPropertyOrder(4)] public bool IsFinal { get; set; }

    // A member's StartScore is always 0, so ReachScore is also the Gain.
    [JsonIgnore]
    public int OwnPoints
    {
        get => Find(CurrentUserID)?.Gain ?? 0;
        set => Find(CurrentUserID)?.ReachScore = value;
    }

    public TeamTournamentUser? Find(string userId) => eventGrpUsers.Find(user => user.UserID == userId);

    public int GetTeamScore() => eventGrpUsers.Sum(user => user.Gain);

    public List<TeamTournamentUser> GetSortedParticipantUsers() => [.. eventGrpUsers.OrderByDescending(user => user.Gain)];

    /// <summary>Returns the rank from 0, or -1 for a player who isn't in the list.</summary>
    public int GetRank(string userId) => GetSortedParticipantUsers().FindIndex(user => user.UserID == userId);

    internal void SetMembers(IEnumerable<TeamTournamentUser> members) => eventGrpUsers =
    [
        .. members.DistinctBy(user => user.UserID).OrderBy(user => user.UserID.Length).ThenBy(user => user.UserID, StringComparer.Ordinal),
    ];

    internal void SetUsersRank(int firstRank)
    {
        foreach (var (place, user) in GetSortedParticipantUsers().Index()) user.Rank = firstRank + place;
    }
}
