using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Reads and writes teams. For joining and leaving, see <see cref="TeamMembership"/>.</summary>
public sealed class TeamManager(SocialData social)
{
    private const int MaxFoundByName = 50;

    // Limits of a search for joinable teams, which asks for the teams of each size separately
    private const int SizesAtOnce = 6;
    private const int MaxTeamsOfOneSize = 10;
    private const int EnoughTeams = 20;

    /// <summary>Writes the changed fields of a team.</summary>
    public async Task<bool> UpdateTeamToServer(TeamDetail addteam)
    {
        if (!social.IsInReach) return false;
        addteam.LastUpdateTime = social.Now;
        return await addteam.WriteChanges(social.Cloud, DocumentPaths.GetLBTeamData(addteam.TeamID));
    }

    /// <summary>Changes a team based on its current values in the cloud.</summary>
    /// <param name="edit">Returns false to write nothing. May be called repeatedly.</param>
    public Task<bool> ChangeTeam(string id, Func<TeamDetail, bool> edit) => social.Change(async change =>
    {
        if (await Read(change, id) is { } team && edit(team)) Write(change, team);
    });

    /// <summary>Returns a team from the cache, or else from the cloud.</summary>
    public async Task<Answer<TeamDetail>> GetTeamFromServerByTeamID(string TeamID) =>
        social.AllTeams.GetTeamDetail(TeamID) is { } known ? new(CloudStatus.Done, known) : await FetchTeam(TeamID);

    /// <summary>Reloads a team into the cache. A team without members counts as missing.</summary>
    public async Task<Answer<TeamDetail>> FetchTeam(string ID)
    {
        if (!DocumentPath.IsName(ID)) return new(CloudStatus.Missing);
        if (!social.IsInReach) return new(CloudStatus.Offline);
        var found = await social.Cloud.Read(DocumentPaths.GetLBTeamData(ID));
        if (found.HasFailed) return new(found.Status);
        if (found.IsMissing) social.Game.Log.Debug($"FetchTeam userdoct is null: {ID}");
        return social.AllTeamsListener.AfterListenerGetSnapShotAction(ID, found.Value) is { } team
            ? new(CloudStatus.Done, team) : new(CloudStatus.Missing);
    }

    /// <summary>Finds teams whose name or id contains this text, in any letter case. Null on failure.</summary>
    public async Task<List<TeamDetail>?> GetTeamsFromServerByTeamName(string TeamName)
    {
        if (!social.IsInReach) return null;
        return await Find(new[] { nameof(TeamDetail.TeamName), TeamDetail.TeamID_Path }
            .Select(field => new Query(DocumentPaths.GetLBTeamPath).WherePart(field, TeamName).Take(MaxFoundByName)));
    }

    /// <summary>
    /// Finds teams that have a free place and more than this many members, and that the player's level allows. Null on failure.
    /// </summary>
    public async Task<List<TeamDetail>?> FindJoinableTeams(int teamMinMemberCount)
    {
        if (!social.IsInReach) return null;
        var sizes = Enumerable.Range(1, APIHandler.MaxPlayersCountForTeam - 1).Where(size => size > teamMinMemberCount).ToArray();
        social.Dice.Shuffle(sizes);
        List<TeamDetail> teams = [];
        // The first few sizes usually give enough teams.
        foreach (var batch in sizes.Chunk(SizesAtOnce))
        {
            var queries = batch.Select(size => new Query(DocumentPaths.GetLBTeamPath).WhereEqual(nameof(TeamDetail.Member), size)
                .WhereLess(nameof(TeamDetail.RequiredLevel), social.CurrentUser.User.ReachLevel + 1)
                .OrderByDescending(nameof(TeamDetail.RequiredLevel)).Take(MaxTeamsOfOneSize));
            if (await Find(queries) is not { } found) return null;
            teams.AddRange(found);
            if (teams.Count >= EnoughTeams) break;
        }
        return teams;
    }

    /// <summary>Deletes a team and its chat, and releases its members. Only its leader and staff can do this.</summary>
    public async Task<bool> DeleteTeamFromServer(string teamid)
    {
        if (await social.Team_Chat_Operations.FindSendersToDelete(teamid) is not { } chatDocuments) return false;
        var isDone = await social.Change(async change =>
        {
            var team = await Read(change, teamid);
            foreach (var id in team?.MemberIds ?? [])
            {
                if (await UserManager.Read(change, id) is { } member && member.TeamID == teamid)
                    social.TeamMembership.Move(change, member, teamId: "");
            }
            Delete(change, teamid, chatDocuments);
        });
        if (isDone) social.AllTeamsListener.AfterListenerGetSnapShotAction(teamid, document: null);
        return isDone;
    }

    /// <summary>
    /// Corrects the score of the player's team, unless it is the sum of the members' levels. This counts the player's new level, and also
    /// levels that were missed because a connection broke.
    /// </summary>
    internal async Task Rescore()
    {
        var id = social.CurrentUser.User.TeamID;
        if (!social.APIHandler.IsLoadedUsersAndTeams || social.AllTeams.GetTeamDetail(id) is not { } cachedTeam) return;
        if (cachedTeam.TeamScore == cachedTeam.SumOfLevels(social.AllTeams.GetTeamMembers(id))) return;

        // The cache may be behind, so the sum is made from fresh records.
        await social.Change(async change =>
        {
            if (await Read(change, id) is not { } team || !team.MemberIds.Contains(social.PlayerId)) return;
            var players = await change.Find(LoadTeamUsers.MembersOf(id));
            team.TeamScore = team.SumOfLevels(players.Select(player => new LBUserDetail(player)));
            if (team.HasChanges) Write(change, team);
        });
    }

    /// <summary>Sends all queries at the same time, and returns the teams that they find. Null if one of them failed.</summary>
    private async Task<List<TeamDetail>?> Find(IEnumerable<Query> queries)
    {
        var answers = queries.Select(social.Cloud.Find).ToList();
        List<TeamDetail> teams = [];
        var isComplete = true;
        foreach (var answer in answers)
        {
            var found = await answer;
            isComplete &= found.IsThere;
            teams.AddRange((found.Value ?? []).Select(social.AllTeams.Take).OfType<TeamDetail>());
        }
        return isComplete ? [.. teams.Distinct()] : null;
    }

    internal static async Task<TeamDetail?> Read(Transaction change, string id) =>
        DocumentPath.IsName(id) && await change.Read(DocumentPaths.GetLBTeamData(id)) is { } document ? new(document) : null;

    internal void AddNewTeamToServer(Transaction change, TeamDetail addteam)
    {
        change.Set(DocumentPaths.GetLBTeamData(addteam.TeamID), addteam.ToDictionary());
        change.Stored += () => social.Game.Log.Debug($"TeamAdded {addteam.TeamID}");
    }

    internal void Write(Transaction change, TeamDetail team)
    {
        team.LastUpdateTime = social.Now;
        team.WriteChanges(change, DocumentPaths.GetLBTeamData(team.TeamID));
    }

    internal static void Delete(Transaction change, string id, IEnumerable<Document> chatDocuments)
    {
        Team_Chat_Operations.DeleteChat(change, chatDocuments);
        change.Delete(DocumentPaths.GetLBTeamData(id));
    }
}
