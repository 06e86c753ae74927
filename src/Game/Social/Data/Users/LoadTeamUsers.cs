using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Loads players who are not in the cache yet. The methods return false if a player could not be read. Players who don't exist are no
/// failure.
/// </summary>
public sealed class LoadTeamUsers(SocialData social)
{
    public IReadOnlyList<string> GetUsersOfTeam(string teamId) => social.AllTeams.GetTeamDetail(teamId)?.MemberIds ?? [];

    public Task<bool> LoadUsersOfTeam(string teamId) => LoadUsersData(GetUsersOfTeam(teamId));

    /// <summary>Loads whole teams with one query each, instead of one for each player.</summary>
    public Task<bool> LoadUsersOfTeams(IEnumerable<string> teamsId) =>
        Load([.. teamsId.Distinct().Where(team => Unknown(GetUsersOfTeam(team)).Any()).Select(MembersOf)]);

    public Task<bool> LoadUsersData(IEnumerable<string> userIds) =>
        Load([.. Unknown(userIds).Select(id => Query.One(DocumentPaths.GetLBUserData(id)))]);

    /// <summary>Reads a team's current members without using the cache. Null on failure.</summary>
    public async Task<List<LBUserDetail>?> FetchUsersOfTeam(string teamId)
    {
        if (!social.IsInReach) return null;
        var answer = await social.Cloud.Find(MembersOf(teamId));
        return answer.Value?.Select(document => new LBUserDetail(document)).ToList();
    }

    /// <summary>Reloads players that no listener keeps up to date, and updates the screens.</summary>
    public async Task ReloadUsers(IEnumerable<string> userIds)
    {
        await Load([.. userIds.Where(id => !social.AllUsersListener.IsFollowing(id))
            .Select(id => Query.One(DocumentPaths.GetLBUserData(id)))]);
        social.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardUsers();
    }

    // Twice the maximum, because the records of former members may still name the team.
    internal static Query MembersOf(string teamId) =>
        new Query(DocumentPaths.GetLBDataPath).WhereEqual(LBUserDetail.TeamID_Path, teamId).Take(2 * APIHandler.MaxPlayersCountForTeam);

    private async Task<bool> Load(List<Query> queries)
    {
        if (!social.IsInReach) return queries.Count == 0;
        var isComplete = true;
        foreach (var answer in queries.ConvertAll(social.Cloud.Find))
        {
            var found = await answer;
            isComplete &= !found.HasFailed;
            foreach (var document in found.Value ?? []) social.AllUsers.Take(document);
        }
        return isComplete;
    }

    // The limit keeps a very long list from starting thousands of queries at once.
    private IEnumerable<string> Unknown(IEnumerable<string> ids) =>
        ids.Distinct().Where(id => DocumentPath.IsName(id) && social.AllUsers.GetUserDetail(id) is null).Take(Query.MaxLimit);
}
