using System.Text.Json.Serialization;

namespace Dornapel.Game.Events.Team;

/// <summary>One league: the player's team mates, and the teams.</summary>
public sealed class TeamTournamentUsersClass : TeamRecord
{
    public bool IsClaimed { get; set; }

    /// <summary>The player's own comes first, so it also leads its equals; the others are in the order of their ids.</summary>
    [JsonPropertyOrder(2)] public List<TeamTournamentTeam> eventGrpTeams { get; set; } = [];

    public List<TeamTournamentTeam> GetSortedParticipantTeams() => [.. eventGrpTeams.OrderByDescending(team => team.Gain)];

    /// <summary>From 1; 0 when it is not among them.</summary>
    public int GetMyTeamRank() => GetSortedParticipantTeams().FindIndex(team => team.TeamID == TeamId) + 1;
}
