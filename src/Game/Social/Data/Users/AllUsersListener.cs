using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Keeps current the player's own record, his team mates and the heads of the six leaderboards. Of all the others who have played
/// this week it loads the latest, once: to listen to them would bring every write of every player to every player.
/// </summary>
public sealed class AllUsersListener(SocialData social)
{
    private const int LongestId = 6;
    private const int LatestPlayers = 200;
    private const int NearPlayers = 50;

    /// <summary>The player has come into this team, by his own doing or a leader's.</summary>
    public Signal<TeamDetail> onUpdateCurrentTeam { get; } = new(social.Game.Log);

    /// <summary>The player was in this team, and is in none now.</summary>
    public Signal<TeamDetail> onRemoveCurrentTeam { get; } = new(social.Game.Log);

    private static Query Players => new Query(DocumentPaths.GetLBDataPath).Take(APIHandler.LeaderBoardUsersCount);

    private LBUserDetail Me => social.CurrentUser.User;

    /// <summary>
    /// For when the player has left the team while the game was closed. Who signs in at another host is still in the first one's team.
    /// </summary>
    private string TeamNameKey => $"CurrentUser_TeamName {social.Game.Cloud.HostName}";

    private readonly Following alluserlistener = new(social.Cloud, social.Life);
    private HashSet<string> followed = [];
    private TeamDetail? team;
    private string teamId = "";
    private bool isUserListening;

    /// <summary>
    /// Looks for players near the player's level, to suggest as friends. Among millions the latest who have played would do, but a small
    /// world may have none of them.
    /// </summary>
    public async Task<bool> LoadNearerUsers()
    {
        if (!social.IsInReach) return false;
        var highest = Me.ReachLevel + social.Dice.Next(social.teamModuleScriptable.CloseLevels) + 1;
        var near = await social.Cloud.Find(
            new Query(DocumentPaths.GetLBDataPath).WhereLess("ReachLevel", highest).OrderByDescending("ReachLevel").Take(NearPlayers));
        foreach (var document in near.Value ?? []) social.AllUsers.Take(document);
        return near.IsThere;
    }

    internal bool IsFollowing(string id) => followed.Contains(id);

    /// <summary>True once the first news has come.</summary>
    internal async Task<bool> UsersListening()
    {
        if (social.AllUsers.isUsersLoaded) return true;
        isUserListening = true;
        FollowLeaderboards();
        var latest = await social.Cloud.Find(
            Players.WhereGreater(LBUserDetail.LastUpdateTime_Path, TimeUtils.DateTimeToSeconds(new(social.ThisWeek)))
            .OrderByDescending(LBUserDetail.LastUpdateTime_Path).OrderByDescending("ReachLevel").Take(LatestPlayers));
        if (!latest.IsThere || !await social.APIHandler.Until(() => alluserlistener.IsLoaded)) return false;
        var LastlocalUserIndex = social.AllUsers.GetLocalUsersList().LastOrDefault()?.ReachLevel ?? 0;
        foreach (var document in latest.Value.Where(each => each.Id.Length <= LongestId && IsWorthKeeping(new(each), LastlocalUserIndex)))
            social.AllUsers.Take(document);
        social.AllUsers.SortList();
        return true;
    }

    /// <summary>Again whenever the day or the player's country may be another.</summary>
    internal void FollowLeaderboards()
    {
        if (!isUserListening) return;
        foreach (var (where, players) in new[] { ("World", Players), ("Country", Players.WhereEqual("Country", social.Country)) })
        {
            alluserlistener.Follow(where, players.OrderByDescending("ReachLevel"), HearOfStrangers);
            alluserlistener.Follow($"{where} today", Best("Daily", social.Today), HearOfStrangers);
            alluserlistener.Follow($"{where} this week", Best("Weekly", social.ThisWeek), HearOfStrangers);

            Query Best(string board, long date) =>
                players.WhereEqual($"{board}LeaderBoardDate", date).OrderByDescending($"{board}LeaderBoardScore");
        }
    }

    /// <summary>Again whenever the player or his team may be another.</summary>
    internal void FollowPlayer()
    {
        alluserlistener.Follow("Player", Me.ID == "" ? null : Query.One(DocumentPaths.GetLBUserData(Me.ID)), Hear);
        var now = Me.TeamID;
        var left = Me.ID == "" ? null : RememberTeam(now);
        if (now != teamId)
        {
            left = team ?? left;
            teamId = now;
            team = null;
            alluserlistener.Follow("Team", now == "" ? null : LoadTeamUsers.MembersOf(now), Hear);
            social.AllTeamsListener.FollowOwnTeam(now);
            social.CurrentTeam_ChatManager.FlusOldChatPanel();
            social.CurrentTeam_ChatManager.ListenMyTeamChat(now);
            if (now != "") social.WrittenChats.Remember(now);
        }
        if (left is not null && now == "") Tell(onRemoveCurrentTeam, left);
        if (team is null && social.AllTeams.GetTeamDetail(now) is { } joined) Tell(onUpdateCurrentTeam, team = joined);
        if (team is not null && social.Prefs.GetString(TeamNameKey) != team.TeamName) social.Prefs.SetString(TeamNameKey, team.TeamName);
    }

    private void Tell(Signal<TeamDetail> news, TeamDetail about)
    {
        news.Raise(about);
        social.Game.Vexo_GameDelegates.RaiseOnUserTeamDataChaged();
    }

    /// <summary>
    /// However and whenever the player has left a team, even while the game was closed, its events' scores don't come along.
    /// </summary>
    /// <returns>The team that the player was in when this was last asked, if it was another.</returns>
    private TeamDetail? RememberTeam(string now)
    {
        const string key = TeamChatModuleCommonStringKeys.CurrentUser_TeamID;
        var before = new TeamDetail { TeamID = social.Prefs.GetString(key), TeamName = social.Prefs.GetString(TeamNameKey) };
        if (before.TeamID == now) return null;
        social.Prefs.InOneWrite(() =>
        {
            if (before.TeamID != "") social.CurrentUserDataManager.DeleteTeamEventData();
            if (now == "") social.Prefs.DeleteKey(key);
            else social.Prefs.SetString(key, now);
            social.Prefs.DeleteKey(TeamNameKey);
        });
        return before.TeamName == "" ? null : before;
    }

    private bool IsWorthKeeping(LBUserDetail user, int LastlocalUserIndex) =>
        user.ReachLevel < 50 || social.AllUsers.Users.ContainsKey(user.ID)
        || (user.Country == social.Country && user.ReachLevel < LastlocalUserIndex) || (Me.ID != "" && user.TeamID == Me.TeamID)
        || user.WeeklyLeaderBoardDate == social.ThisWeek || user.DailyLeaderBoardDate == social.Today
        || social.AllTeams.Teams.ContainsKey(user.TeamID);

    private void HearOfStrangers(IReadOnlyList<DocumentChange> changes) =>
        Hear([.. changes.Where(change => change.Document.Id.Length <= LongestId)]);

    private void Hear(IReadOnlyList<DocumentChange> changes)
    {
        followed = alluserlistener.Ids();
        foreach (var (kind, document, _) in changes)
        {
            // He may only have dropped out of this list.
            if (kind == ChangeKind.Removed) social.Run(LookAgain(document.Id));
            else Apply(document);
        }
        Announce();
    }

    private async Task LookAgain(string id)
    {
        var found = await social.Cloud.Read(DocumentPaths.GetLBUserData(id));
        if (found.IsThere) Apply(found.Value);
        else if (found.IsMissing && social.AllUsers.Remove(id) is { } gone)
        {
            if (gone == Me) social.ForgetPlayer();
            social.LeaderBoardUserDelegates.onRemoveUser.Raise(gone);
        }
        Announce();
    }

    private void Apply(Document document)
    {
        var news = social.AllUsers.Users.ContainsKey(document.Id)
            ? social.LeaderBoardUserDelegates.onUpdateUser : social.LeaderBoardUserDelegates.onAddUser;
        var user = social.AllUsers.Take(document);
        if (user == Me) FollowPlayer();
        news.Raise(user);
    }

    private void Announce()
    {
        social.AllUsers.SortList();
        social.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardUsers();
    }
}
