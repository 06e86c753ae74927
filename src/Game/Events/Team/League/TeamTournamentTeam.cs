using System.Text.Json.Serialization;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>A team of the league, as it stood when the player last looked.</summary>
public sealed record TeamTournamentTeam
{
    public string TeamID { get; init; } = "";
    public string TeamName { get; init; } = "";
    public int TeamBadge { get; init; }
    public int Member { get; init; }
    public string Leader { get; init; } = "";
    public int StartScore { get; init; }
    public int ReachScore { get; init; }

    /// <summary>The rank, from 0.</summary>
    public int Rank { get; set; }

    [JsonIgnore]
    public int Gain => Math.Max(0, ReachScore - StartScore);

    /// <summary>Returns this team with the current data of its record. Without a record, it stays as it is.</summary>
    public TeamTournamentTeam UpdateTeamData(TeamDetail? team) => team is null ? this
        : this with { TeamName = team.TeamName, TeamBadge = team.TeamIcon, Member = team.MemberIds.Count, Leader = team.Leader };
}
