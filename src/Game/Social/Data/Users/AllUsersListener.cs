using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Keeps the player's own record, their team mates and the tops of the six leaderboards up to date. Other players who were active this
/// week are loaded only once: listening to them would send every write of every player to all others.
/// </summary>
public sealed class AllUsersListener(SocialData social)
{
    /// <summary>Strangers with a longer id are ignored.</summary>
    private const int MaxIdLength = 6;

    private const int MaxLatestPlayers = 200;
    private const int MaxNearPlayers = 50;

    /// <summary>Raised when the player has joined a team, or was admitted to one.</summary>
    public Signal<TeamDetail> onUpdateCurrentTeam { get; } = new(social.Game.Log);

    /// <summary>Raised when the player is no longer in this team, nor in any other.</summary>
    public Signal<TeamDetail> onRemoveCurrentTeam { get; } = new(social.Game.Log);

    private static Query Players => new Query(DocumentPaths.GetLBDataPath).Take(APIHandler.LeaderBoardUsersCount);

    private LBUserDetail Me => social.CurrentUser.User;

    /// <summary>
    /// The key of the current team's name, which is stored in case the player leaves the team while the game is closed. Each host has its
    /// own key, because a player who signs in at another host is still in their team at the first one.
    /// </summary>
    private string TeamNameKey => $"CurrentUser_TeamName {social.Game.Cloud.HostName}";

    private readonly ListenerSet alluserlistener = new(social.Cloud, social.Life);
    private HashSet<string> followed = [];
    private TeamDetail? loadedTeam;
    private string teamId = "";
    private bool isUserListening;

    /// <summary>Loads players near the player's level, to suggest as friends, including those who weren't active this week.</summary>
    public async Task<bool> LoadNearerUsers()
    {
        if (!social.IsInReach) return false;
        // The limit is random, so that the next call finds other players.
        var limit = Me.ReachLevel + social.Dice.Next(social.teamModuleScriptable.CloseLevels) + 1;
        var near = await social.Cloud.Find(
            new Query(DocumentPaths.GetLBDataPath).WhereLess("ReachLevel", limit).OrderByDescending("ReachLevel").Take(MaxNearPlayers));
        foreach (var document in near.Value ?? []) social.AllUsers.Take(document);
        return near.IsThere;
    }

    internal bool IsFollowing(string id) => followed.Contains(id);

    /// <summary>Starts to listen to the players. Returns true once the first data has arrived.</summary>
    internal async Task<bool> UsersListening()
    {
        if (social.AllUsers.isUsersLoaded) return true;
        isUserListening = true;
        FollowLeaderboards();
        var latest = await social.Cloud.Find(
            Players.WhereGreater(LBUserDetail.LastUpdateTime_Path, TimeUtils.DateTimeToSeconds(new DateTime(social.ThisWeek)))
            .OrderByDescending(LBUserDetail.LastUpdateTime_Path).OrderByDescending("ReachLevel").Take(MaxLatestPlayers));
        if (!latest.IsThere || !await social.APIHandler.Until(() => alluserlistener.IsLoaded)) return false;
        // The lowest level on the country's leaderboard. The players above it are loaded already.
        var LastlocalUserIndex = social.AllUsers.GetLocalUsersList().LastOrDefault()?.ReachLevel ?? 0;
        foreach (var document in latest.Value.Where(each => each.Id.Length <= MaxIdLength && IsWorthKeeping(new(each), LastlocalUserIndex)))
            social.AllUsers.Take(document);
        social.AllUsers.SortList();
        return true;
    }

    /// <summary>Updates the listeners for the leaderboards. Called whenever the day or the player's country may have changed.</summary>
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

    /// <summary>Updates the listeners for the player and their team. Called whenever one of the two may have changed.</summary>
    internal void UpdateListeners()
    {
        alluserlistener.Follow("Player", Me.ID == "" ? null : Query.One(DocumentPaths.GetLBUserData(Me.ID)), Hear);
        var newTeamId = Me.TeamID;
        // The stored team stays until the player's record is loaded.
        var previousTeam = Me.ID == "" ? null : ReplaceStoredTeam(newTeamId);
        if (newTeamId != teamId)
        {
            // A stored team has only an id and a name.
            previousTeam = loadedTeam ?? previousTeam;
            teamId = newTeamId;
            loadedTeam = null;
            alluserlistener.Follow("Team", newTeamId == "" ? null : LoadTeamUsers.MembersOf(newTeamId), Hear);
            social.AllTeamsListener.FollowOwnTeam(newTeamId);
            social.CurrentTeam_ChatManager.FlusOldChatPanel();
            social.CurrentTeam_ChatManager.ListenMyTeamChat(newTeamId);
            if (newTeamId != "") social.WrittenChats.Remember(newTeamId);
        }
        if (previousTeam is not null && newTeamId == "") AnnounceTeam(onRemoveCurrentTeam, previousTeam);
        if (loadedTeam is null && social.AllTeams.GetTeamDetail(newTeamId) is { } joinedTeam)
        {
            loadedTeam = joinedTeam;
            AnnounceTeam(onUpdateCurrentTeam, joinedTeam);
        }
        if (loadedTeam is not null && social.Prefs.GetString(TeamNameKey) != loadedTeam.TeamName)
            social.Prefs.SetString(TeamNameKey, loadedTeam.TeamName);
    }

    private void AnnounceTeam(Signal<TeamDetail> change, TeamDetail changedTeam)
    {
        change.Raise(changedTeam);
        social.Game.Vexo_GameDelegates.RaiseOnUserTeamDataChaged();
    }

    /// <summary>
    /// Stores the current team. When it has changed, even while the game was closed, the scores of the old team's events are deleted.
    /// </summary>
    /// <returns>The previous team, if it was another one.</returns>
    private TeamDetail? ReplaceStoredTeam(string newTeamId)
    {
        const string key = TeamChatModuleCommonStringKeys.CurrentUser_TeamID;
        var before = new TeamDetail { TeamID = social.Prefs.GetString(key), TeamName = social.Prefs.GetString(TeamNameKey) };
        if (before.TeamID == newTeamId) return null;
        social.Prefs.InOneWrite(() =>
        {
            if (before.TeamID != "") social.CurrentUserDataManager.DeleteTeamEventData();
            if (newTeamId == "") social.Prefs.DeleteKey(key);
            else social.Prefs.SetString(key, newTeamId);
            social.Prefs.DeleteKey(TeamNameKey);
        });
        return before.TeamName == "" ? null : before;
    }

    /// <param name="LastlocalUserIndex">The lowest level on the country's leaderboard.</param>
    private bool IsWorthKeeping(LBUserDetail user, int LastlocalUserIndex) =>
        user.ReachLevel < 50
        || social.AllUsers.Users.ContainsKey(user.ID)
        || (user.Country == social.Country && user.ReachLevel < LastlocalUserIndex)
        || (Me.ID != "" && user.TeamID == Me.TeamID)
        || user.WeeklyLeaderBoardDate == social.ThisWeek
        || user.DailyLeaderBoardDate == social.Today
        || social.AllTeams.Teams.ContainsKey(user.TeamID);

    private void HearOfStrangers(IReadOnlyList<DocumentChange> changes) =>
        Hear([.. changes.Where(change => change.Document.Id.Length <= MaxIdLength)]);

    private void Hear(IReadOnlyList<DocumentChange> changes)
    {
        followed = alluserlistener.Ids();
        foreach (var (kind, document, _) in changes)
        {
            // The player may still exist, and only have dropped out of this query's results.
            if (kind == ChangeKind.Removed) social.Run(LookAgain(document.Id));
            else Apply(document);
        }
        AnnouncePlayers();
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
        AnnouncePlayers();
    }

    private void Apply(Document document)
    {
        var signal = social.AllUsers.Users.ContainsKey(document.Id)
            ? social.LeaderBoardUserDelegates.onUpdateUser : social.LeaderBoardUserDelegates.onAddUser;
        var user = social.AllUsers.Take(document);
        if (user == Me) UpdateListeners();
        signal.Raise(user);
    }

    private void AnnouncePlayers()
    {
        social.AllUsers.SortList();
        social.Game.Vexo_GameDelegates.RaiseOnUpdateLeaderBoardUsers();
    }
}
