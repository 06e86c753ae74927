using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Team;

/// <summary>What the player keeps of one period of a team event: whose it is, and how the members stand.</summary>
public abstract class TeamRecord
{
    [JsonPropertyOrder(-3)] public long StartDate { get; set; }
    [JsonPropertyOrder(-2)] public string CurrentUserID { get; set; } = "";
    [JsonPropertyOrder(-1)] public string TeamId { get; set; } = "";

    /// <summary>In the order of their ids, so that equal points rank alike on every member's screen.</summary>
    [JsonPropertyOrder(1)] public List<TeamTournamentUser> eventGrpUsers { get; set; } = [];

    /// <summary>The team has been seen with enough members.</summary>
    [JsonPropertyOrder(3)] public bool IsAdmitted { get; set; }

    /// <summary>The period is over, and the standings have been fetched for the last time.</summary>
    [JsonPropertyOrder(4)] public bool IsFinal { get; set; }

    [JsonIgnore]
    public int OwnPoints
    {
        get => Find(CurrentUserID)?.Gain ?? 0;
        set => Find(CurrentUserID)?.ReachScore = value;
    }

    public TeamTournamentUser? Find(string userId) => eventGrpUsers.Find(user => user.UserID == userId);

    public int GetTeamScore() => eventGrpUsers.Sum(user => user.Gain);

    public List<TeamTournamentUser> GetSortedParticipantUsers() => [.. eventGrpUsers.OrderByDescending(user => user.Gain)];

    /// <summary>From 0; -1 for who is not among them.</summary>
    public int GetRank(string userId) => GetSortedParticipantUsers().FindIndex(user => user.UserID == userId);

    internal void SetMembers(IEnumerable<TeamTournamentUser> members) => eventGrpUsers =
    [
        .. members.DistinctBy(user => user.UserID).OrderBy(user => user.UserID.Length).ThenBy(user => user.UserID, StringComparer.Ordinal),
    ];

    internal void SetUsersRank(int first)
    {
        foreach (var (place, user) in GetSortedParticipantUsers().Index()) user.Rank = first + place;
    }
}
