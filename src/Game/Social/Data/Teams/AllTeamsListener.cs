using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Keeps the player's team and the tops of both team leaderboards up to date. Other teams are loaded, but not followed.</summary>
public sealed class AllTeamsListener(SocialData social)
{
    private const int MaxLatestTeams = 100;

    private readonly ListenerSet allteamlistener = new(social.Cloud, social.Life);
    private HashSet<string> followed = [];

    /// <summary>Loads the most recently active teams.</summary>
    public async Task<bool> LoadLatestTeams()
    {
        if (!social.IsInReach) return false;
        var latest = await social.Cloud.Find(
            new Query(DocumentPaths.GetLBTeamPath).OrderByDescending(TeamDetail.LastUpdateTime_Path).Take(MaxLatestTeams));
        foreach (var document in latest.Value ?? []) AfterListenerGetSnapShotAction(document.Id, document);
        Announce();
        return latest.IsThere;
    }

    internal bool IsFollowing(string id) => followed.Contains(id);

    /// <summary>Starts to listen to the teams. Returns true once the first data has arrived.</summary>
    internal async Task<bool> TeamsListening()
    {
        if (!social.AllTeams.isTeamsLoaded)
        {
            var teams = new Query(DocumentPaths.GetLBTeamPath).Take(APIHandler.LeaderBoardTeamCount);
            allteamlistener.Follow("World", teams.OrderByDescending("TeamScore"), AfterListenerGetSnapShotActionIE);
            allteamlistener.Follow("Country", teams.WhereEqual("Country", social.Country).OrderByDescending("TeamScore"),
                AfterListenerGetSnapShotActionIE);
            if (!await LoadLatestTeams()) return false;
        }
        return await social.APIHandler.Until(() => allteamlistener.IsLoaded);
    }

    /// <summary>Follows this team in place of the player's last one. With an empty id, none is followed.</summary>
    internal void FollowOwnTeam(string id) =>
        allteamlistener.Follow("Own", DocumentPath.IsName(id) ? Query.One(DocumentPaths.GetLBTeamData(id)) : null,
            AfterListenerGetSnapShotActionIE);

    /// <summary>Updates the cache from a team's document. Returns the team, or null if it no longer exists.</summary>
    /// <param name="document">Null if the team was deleted.</param>
    internal TeamDetail? AfterListenerGetSnapShotAction(string id, Document? document)
    {
        var signals = social.LeaderBoardTeamDelegates;
        var isKnown = social.AllTeams.Teams.ContainsKey(id);
        var team = document is null ? null : social.AllTeams.Take(document);
        if (team is not null) (isKnown ? signals.onUpdateTeam : signals.onAddTeam).Raise(team);
        else if (social.AllTeams.RemoveTeam(id) is { } removed) signals.onRemoveTeam.Raise(removed);
        if (id != social.CurrentUser.User.TeamID) return team;

        // The rest is for the player's own team.
        social.AllUsersListener.UpdateListeners();
        social.CurrentTeam.UpdateTeam();
        var isMember = team?.MemberIds.Contains(social.CurrentUser.User.ID) == true;
        social.Run(isMember ? social.LoadTeamUsers.LoadUsersOfTeam(id) : social.TeamMembership.ClearTeamIfNotMember(id));
        return team;
    }

    private void AfterListenerGetSnapShotActionIE(IReadOnlyList<DocumentChange> changes)
    {
        followed = allteamlistener.Ids();
        foreach (var (kind, document, _) in changes)
        {
            // The team may still exist, and only have dropped out of this query's results.
            if (kind == ChangeKind.Removed) social.Run(LookAgain(document.Id));
            else AfterListenerGetSnapShotAction(document.Id, document);
        }
        Announce();
    }

    private async Task LookAgain(string id)
    {
        await social.TeamManager.FetchTeam(id);
        Announce();
    }

    private void Announce()
    {
        social.AllTeams.SortAllTeams();
        social.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardTeams();
    }
}
