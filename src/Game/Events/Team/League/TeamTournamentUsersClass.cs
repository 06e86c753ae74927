using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Team;

/// <summary>One period of the league: the player's teammates, and the competing teams.</summary>
public sealed class TeamTournamentUsersClass : TeamRecord
{
    public bool IsClaimed { get; set; }

    /// <summary>The player's team comes first, so sorting puts it ahead of teams with equal points. The others are ordered by id.</summary>
    [JsonPropertyOrder(2)] public List<TeamTournamentTeam> eventGrpTeams { get; set; } = [];

    public List<TeamTournamentTeam> GetSortedParticipantTeams() => [.. eventGrpTeams.OrderByDescending(team => team.Gain)];

    /// <summary>Returns the rank from 1, or 0 if the player's team isn't in the list.</summary>
    public int GetMyTeamRank() => GetSortedParticipantTeams().FindIndex(team => team.TeamID == TeamId) + 1;
}
