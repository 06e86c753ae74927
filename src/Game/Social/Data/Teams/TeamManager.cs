using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Reads and writes teams. Who comes and goes is the matter of <see cref="TeamMembership"/>.</summary>
public sealed class TeamManager(SocialData social)
{
    private const int MostFoundByName = 50;
    private const int SizesAtOnce = 6;
    private const int MostOfOneSize = 10;
    private const int EnoughTeams = 20;

    /// <summary>Writes what was changed in a record: its settings and posts, or steps of its help and score.</summary>
    public async Task<bool> UpdateTeamToServer(TeamDetail addteam)
    {
        if (!social.IsInReach) return false;
        addteam.LastUpdateTime = social.Now;
        return await addteam.WriteChanges(social.Cloud, DocumentPaths.GetLBTeamData(addteam.TeamID));
    }

    /// <summary>Edits a team as it is in the cloud at this moment, for a change that hangs on what it says.</summary>
    /// <param name="edit">May run more than once. False: nothing is to be written.</param>
    public Task<bool> ChangeTeam(string id, Func<TeamDetail, bool> edit) => social.Change(async change =>
    {
        if (await Read(change, id) is { } team && edit(team)) Write(change, team);
    });

    /// <summary>From the cache, or else from the cloud.</summary>
    public async Task<Answer<TeamDetail>> GetTeamFromServerByTeamID(string TeamID) =>
        social.AllTeams.GetTeamDetail(TeamID) is { } known ? new(CloudStatus.Done, known) : await FetchTeam(TeamID);

    /// <summary>Reads a team afresh, into the cache. One without members is missing.</summary>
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

    /// <summary>Those whose name or id has this part, in either letter case; null when it can't be found out.</summary>
    public async Task<List<TeamDetail>?> GetTeamsFromServerByTeamName(string TeamName)
    {
        if (!social.IsInReach) return null;
        return await Find(new[] { nameof(TeamDetail.TeamName), TeamDetail.TeamID_Path }
            .Select(field => new Query(DocumentPaths.GetLBTeamPath).WherePart(field, TeamName).Take(MostFoundByName)));
    }

    /// <summary>
    /// Teams with room and more than so many members that ask for no higher level than the player's; null when it can't be found out.
    /// </summary>
    public async Task<List<TeamDetail>?> FindJoinableTeams(int teamMinMemberCount)
    {
        if (!social.IsInReach) return null;
        var sizes = Enumerable.Range(teamMinMemberCount + 1, APIHandler.MaxPlayersCountForTeam - teamMinMemberCount - 1).ToArray();
        social.Dice.Shuffle(sizes);
        List<TeamDetail> teams = [];
        // Mostly the first few sizes will do.
        foreach (var some in sizes.Chunk(SizesAtOnce))
        {
            if (await Find(some.Select(size => new Query(DocumentPaths.GetLBTeamPath).WhereEqual(nameof(TeamDetail.Member), size)
                .WhereLess(nameof(TeamDetail.RequiredLevel), social.CurrentUser.User.ReachLevel + 1)
                .OrderByDescending(nameof(TeamDetail.RequiredLevel)).Take(MostOfOneSize))) is not { } found) return null;
            teams.AddRange(found);
            if (teams.Count >= EnoughTeams) break;
        }
        return teams;
    }

    /// <summary>Deletes a team with its chat, and sets its members free. For its leader, or for staff.</summary>
    public async Task<bool> DeleteTeamFromServer(string teamid)
    {
        if (await social.Team_Chat_Operations.FindLastSenders(teamid) is not { } senders) return false;
        var isDone = await social.Change(async change =>
        {
            foreach (var id in (await Read(change, teamid))?.MemberIds ?? [])
                if (await UserManager.Read(change, id) is { } member && member.TeamID == teamid)
                    social.TeamMembership.Move(change, member, "");
            Delete(change, teamid, senders);
        });
        if (isDone) social.AllTeamsListener.AfterListenerGetSnapShotAction(teamid, null);
        return isDone;
    }

    /// <summary>A member's level has changed. The score is summed anew, so one that was missed is made good by the next.</summary>
    internal async Task Rescore(string id)
    {
        if (!(await GetTeamFromServerByTeamID(id)).IsThere || !await social.LoadTeamUsers.LoadUsersOfTeam(id)) return;
        await ChangeTeam(id, team =>
        {
            var levels = team.MemberIds.Select(member => social.AllUsers.GetUserDetail(member)?.ReachLevel).ToList();
            if (!levels.Contains(null)) team.TeamScore = (int)Math.Clamp(levels.Sum(level => (long)level!), 0, int.MaxValue);
            return team.HasChanges;
        });
    }

    private async Task<List<TeamDetail>?> Find(IEnumerable<Query> questions)
    {
        var answers = questions.Select(social.Cloud.Find).ToList();
        List<TeamDetail> teams = [];
        var isWhole = true;
        foreach (var asked in answers)
        {
            var found = await asked;
            isWhole &= found.IsThere;
            teams.AddRange((found.Value ?? []).Select(social.AllTeams.Take).OfType<TeamDetail>());
        }
        return isWhole ? [.. teams.Distinct()] : null;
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

    internal static void Delete(Transaction change, string id, IEnumerable<Document> senders)
    {
        Team_Chat_Operations.DeleteChat(change, senders);
        change.Delete(DocumentPaths.GetLBTeamData(id));
    }
}
