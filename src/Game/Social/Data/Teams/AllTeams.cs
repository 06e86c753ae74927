using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The loaded teams, the highest score first.</summary>
public sealed partial class AllTeams
{
    private const int MaxCachedTeams = 500;
    private const int MaxRandomTries = 51;

    public IReadOnlyDictionary<string, TeamDetail> Teams => AllTeamsDictionary.Records;

    public bool isTeamsLoaded { get; internal set; }

    private readonly SocialData social;
    private readonly RecordCache<TeamDetail> AllTeamsDictionary;

    internal AllTeams(SocialData social)
    {
        this.social = social;
        AllTeamsDictionary = new(MaxCachedTeams, document => new(document),
            isNeeded: team => team.TeamID == social.CurrentUser.User.TeamID || social.AllTeamsListener.IsFollowing(team.TeamID));
    }

    public TeamDetail? GetTeamDetail(string? ID) => AllTeamsDictionary.Get(ID);

    public TeamDetail? RemoveTeam(string teamId) => AllTeamsDictionary.Remove(teamId);

    public void SortAllTeams() => AllTeamsDictionary.Sort(team => team.TeamScore);

    /// <summary>Teams that have a leader, a free place and more than this many members, and that the player's level allows.</summary>
    public List<TeamDetail> GetJoinableTeams(int teamMinMemberCount) => [.. Teams.Values.Where(team =>
        team.RequiredLevel <= social.CurrentUser.User.ReachLevel && team.Member < APIHandler.MaxPlayersCountForTeam
        && team.Member > teamMinMemberCount && team.MemberIds.Contains(team.Leader))];

    /// <summary>Picks a random joinable team. Loads its members, to make sure that they exist.</summary>
    public async Task<TeamDetail?> GetRandomTeam(int teamMinMemberCount)
    {
        // The search adds the teams that it finds to the cache, where GetJoinableTeams looks.
        if (await social.TeamManager.FindJoinableTeams(teamMinMemberCount) is null) return null;
        var teams = GetJoinableTeams(teamMinMemberCount);
        social.Dice.Shuffle(teams);
        foreach (var team in teams.Take(MaxRandomTries))
        {
            if (!await social.LoadTeamUsers.LoadUsersOfTeams([team.TeamID])) return null;
            if (GetTeamMembers(team.TeamID).Count > teamMinMemberCount) return team;
        }
        return null;
    }

    /// <summary>The loaded members of a team, the highest level first. Empty until users and teams are loaded.</summary>
    public List<LBUserDetail> GetTeamMembers(string TeamId)
    {
        if (IsStillLoading()) return [];
        var ids = GetTeamDetail(TeamId)?.MemberIds ?? [];
        return [.. ids.Select(social.AllUsers.GetUserDetail).OfType<LBUserDetail>().OrderByDescending(user => user.ReachLevel)];
    }

    /// <summary>
    /// Counts the members by the list of ids, and corrects the team's own count if it differs. 0 until users and teams are loaded.
    /// </summary>
    public int GetTeamMemberCountAndCheckForMismatch(TeamDetail Team)
    {
        if (IsStillLoading()) return 0;
        var count = Math.Clamp(Team.MemberIds.Count, 1, APIHandler.MaxPlayersCountForTeam);
        if (Team.Member != count && social.PlayerId is not null) social.Run(social.TeamManager.ChangeTeam(Team.TeamID, Recount));
        return count;

        static bool Recount(TeamDetail fresh)
        {
            fresh.Member = Math.Min(fresh.MemberIds.Count, APIHandler.MaxPlayersCountForTeam);
            return fresh.HasChanges;
        }
    }

    public List<string> GetTopGlobalTeam() => Top(Teams.Values);

    public List<string> GetTopLocalTeam() => Top(Teams.Values.Where(team => team.Country == social.Country));

    /// <summary>Whether a loaded player or team has this id.</summary>
    public bool CheckUserIdIsExist(string id) => social.AllUsers.Users.ContainsKey(id) || Teams.ContainsKey(id);

    /// <summary>Creates an id for a new team.</summary>
    public string GetUniqueId()
    {
        string id;
        do id = $"{GetRandomTeamId()}";
        while (CheckUserIdIsExist(id));
        return id;
    }

    /// <summary>
    /// Updates the cached record from a document, and returns it. Null for a team without members, which counts as deleted.
    /// </summary>
    internal TeamDetail? Take(Document document) => new TeamDetail(document).IsTeamEmpty ? null : AllTeamsDictionary.Take(document);

    private static List<string> Top(IEnumerable<TeamDetail> teams) =>
        [.. teams.OrderByDescending(team => team.TeamScore).Take(APIHandler.LeaderBoardTeamCount).Select(team => team.TeamID)];

    private bool IsStillLoading()
    {
        if (social.APIHandler.IsLoadedUsersAndTeams) return false;
        social.Game.Log.Debug("AboutJoinTeamAndMemberNotLoaded");
        return true;
    }

    private int GetRandomTeamId() => social.Dice.Next(1_000_000, 99_999_999);
}
