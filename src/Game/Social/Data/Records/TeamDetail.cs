using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>A team. Its members are those in <see cref="TeamUserIDs"/>, which only <see cref="TeamMembership"/> changes.</summary>
public sealed partial class TeamDetail : SharedRecord<TeamDetail>
{
    // Keys of the document's fields, for queries
    public const string TeamID_Path = nameof(TeamID);
    public const string LastUpdateTime_Path = nameof(LastUpdateTime);

    public string TeamID { get; set; } = "";
    public string Leader { get; set; } = "";
    public string CoLeader { get; set; } = "";
    public string TeamName { get; set => field = PlayerText.Clean(value, PlayerText.MaxNameLength); } = "";
    public string TeamDESC { get; set => field = PlayerText.Clean(value, PlayerText.MaxSloganLength); } = "";
    public int Member { get; set; }
    public string Country { get; set => field = PlayerText.Clean(value, 2 * PlayerText.MaxNameLength); } = DBKeys.DefaultCountry;
    public int TeamIcon { get; set; }
    /// <summary>The name of a <see cref="SelectTeamType"/>.</summary>
    public string TeamType { get; set; } = nameof(SelectTeamType.Public);
    /// <summary>The sum of the members' levels.</summary>
    public int TeamScore { get; set; }
    public int RequiredLevel { get; set; }
    /// <summary>The number of lives that members have given each other.</summary>
    public int Help { get; set; }
    /// <summary>The number of lives that the members have received. Always 0, except in test teams.</summary>
    public int TeamRequest { get; set; }
    public string TeamUserIDs { get; set; } = "";
    /// <summary>The score in the team league.</summary>
    public int TrmScore { get; set; }
    /// <summary>The time of the team's last update, in seconds since 1970.</summary>
    public long LastUpdateTime { get; set; }

    public IReadOnlyList<string> MemberIds =>
        [.. TeamUserIDs.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries).Distinct().Take(APIHandler.MaxPlayersCountForTeam)];

    public bool IsPrivate => TeamType == nameof(SelectTeamType.Private);

    public bool IsFull => MemberIds.Count >= APIHandler.MaxPlayersCountForTeam;

    public bool IsTeamEmpty => Member == 0 || string.IsNullOrWhiteSpace(TeamUserIDs);

    internal override string Id => TeamID;

    public TeamDetail()
    {
    }

    public TeamDetail(Document document) => Take(document);

    public override bool Equals(object? obj) => obj is TeamDetail other && other.TeamID == TeamID && other.TeamName == TeamName;

    public override int GetHashCode() => TeamID.GetHashCode();

    /// <summary>The score that the team should have.</summary>
    /// <param name="players">At least the team's members. Others don't count.</param>
    internal int SumOfLevels(IEnumerable<LBUserDetail> players)
    {
        var members = players.Where(player => player.TeamID == TeamID && MemberIds.Contains(player.ID));
        return (int)Math.Clamp(members.Sum(member => (long)member.ReachLevel), 0, int.MaxValue);
    }

    internal void AddMember(LBUserDetail user)
    {
        if (!MemberIds.Contains(user.ID)) TeamScore += user.ReachLevel;
        SetMembers(MemberIds.Union([user.ID]));
    }

    internal void RemoveMember(LBUserDetail user)
    {
        SetMembers(MemberIds.Where(id => id != user.ID));
        TeamScore = Math.Max(0, TeamScore - user.ReachLevel);
        TeamRequest = Math.Max(0, TeamRequest - user.Request);
        if (CoLeader == user.ID) CoLeader = "";
    }

    private protected override bool IsCounter(string key) => key is nameof(Help) or nameof(TeamRequest) or nameof(TeamScore);

    private void SetMembers(IEnumerable<string> ids)
    {
        TeamUserIDs = string.Join(',', ids);
        Member = MemberIds.Count;
    }
}
