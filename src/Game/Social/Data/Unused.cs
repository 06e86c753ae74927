using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class APIHandler
{
    // The heights of chat messages
    public const int MessageHeightVericle = 200;

    public const int MessageHeightHorizontal = 200;
    public const int minMessageSize = 90;

    /// <summary>Loads the members of every loaded team.</summary>
    public Task<bool> LoadUsersOfTeamsIfNotLoaded() => social.LoadTeamUsers.LoadUsersOfTeams(social.AllTeams.Teams.Keys);
}

public sealed partial class AllTeams
{
    /// <summary>Adds a team to the cache, unless it has no members.</summary>
    public void AddOrUpdateTeamToAllTeam(TeamDetail team)
    {
        if (!team.IsTeamEmpty) AllTeamsDictionary.Put(team);
    }

    /// <summary>The ids of a team's members, without the player's own.</summary>
    public List<string> GetTeamMembersIds(string teamId) =>
        [.. GetTeamMembers(teamId).Select(user => user.ID).Where(id => id != social.CurrentUser.User.ID)];

    /// <summary>The sum of the members' scores in the team league, from any period.</summary>
    public int GetGlobalTeamScore(string teamId) => Sum(GetTeamMembers(teamId));

    /// <summary>The sum of the members' scores in the team league, from the current period.</summary>
    /// <param name="isCheckPrevious">Counts instead the scores that were updated at most one period's length ago.</param>
    public int GetGlobalTeamTournamentScore(string teamId, bool isCheckPrevious) => Sum(GetTeamMembers(teamId)
        .Where(user => IsCurrentInterval(DBKeys.TeamTournamentEvent, user.TeamTournamentScoreUpdatedDate, isCheckPrevious)));

    /// <param name="time">The time to check, in ticks.</param>
    /// <param name="isCheckPrevious">Checks instead whether the time is at most one period's length ago.</param>
    public bool IsCurrentInterval(string eventName, long time, bool isCheckPrevious)
    {
        if (time <= 0 || time > DateTime.MaxValue.Ticks || social.Events is not { } events) return false;
        if (!isCheckPrevious) return events.CheckEvent_LastupdateTime(eventName, time);
        var days = (social.Game.Calendar.Now - new DateTime(time)).Days;
        return days >= 0 && days <= events.GetEventInterval(eventName);
    }

    private static int Sum(IEnumerable<LBUserDetail> users) =>
        (int)Math.Clamp(users.Sum(user => (long)user.TeamTournamentScore), 0, int.MaxValue);
}

public sealed partial class AllUsers
{
    /// <summary>The online players, among those that <see cref="IsUserOnline"/> was asked about.</summary>
    public IReadOnlySet<string> OnlineUsers => OnlineUsersList.All;

    /// <summary>Adds a player to the cache, or updates some fields of the record that is already there.</summary>
    public void AddUserIfNotExist(LBUserDetail user)
    {
        var known = AllUsersDictionary.Get(user.ID) ?? AllUsersDictionary.Put(user);
        known.DisplayName = user.DisplayName;
        known.EmailId = user.EmailId;
        known.Country = user.Country;
        known.TeamID = user.TeamID;
        known.AvtarPic = user.AvtarPic;
        known.AvtarFrame = user.AvtarFrame;
        known.IsActive = user.IsActive;
        known.ReachLevel = user.ReachLevel;
        known.StarTournamentScore = user.StarTournamentScore;
        known.Help = user.Help;
        known.Request = user.Request;
    }

    /// <summary>The address of a player's picture. Empty when their avatar is shown instead.</summary>
    public string GetProfilePictureLink(string? userID)
    {
        if (AllUsersDictionary.Get(userID) is { } user) return user.AvtarPic == 0 ? user.ProfilePicURL : "";
        return userID is not null && userID == social.PlayerId
            ? PlayerText.PictureAddress(social.Prefs.GetString(DBKeys.GoogleProfileUrl)) : "";
    }
}

public sealed partial class CurrentTeam
{
    public bool IsCurrentTeamHasCoLeader => !string.IsNullOrWhiteSpace(Team.CoLeader);
    public bool IsCurrentTeamCoLeaderLoaded => social.AllUsers.Users.ContainsKey(Team.CoLeader);
    public List<LBUserDetail> GetMembers() => social.AllTeams.GetTeamMembers(Me.TeamID);
}

public sealed partial class CurrentTeam_ChatManager
{
    public int CurrentGeneratedChat => MyTeamChatHistory.Count;
}

public sealed partial class CurrentUserDataManager
{
    public void DeleteCurrentUsersEventData() => Prefs.InOneWrite(() =>
    {
        social.Events?.DeleteEventKeys(DBKeys.CarRaceEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        social.Events?.DeleteEventKeys(DBKeys.SpringSeasonEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        DeleteTeamEventData();
        Prefs.DeleteKey(DBKeys.TeamTournamentDataKey);
        Prefs.DeleteKey(DBKeys.TeamTreasureDataKey);
    });

    /// <summary>Removes the signed-in player's id and name from the store.</summary>
    public void DeleteCurrentUsersLoginCredentials() => Prefs.InOneWrite(() =>
    {
        Prefs.DeleteKey(DBKeys.UserUniqueIDForDataSave);
        Prefs.DeleteKey(DBKeys.Login_UserName);
    });

    /// <summary>Deletes the records of the events with rivals or teams, except those of the chef battle and the team quest.</summary>
    public void ClearEventData() => Prefs.InOneWrite(() =>
    {
        social.Events?.DeleteEventKeys(DBKeys.StarLeagueEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        social.Events?.DeleteEventKeys(DBKeys.BlastFeverEvent, isDeleteClaimedrewards: true, hasDeleteRecord: true);
        DeleteCurrentUsersEventData();
    });
}

public sealed partial class GlobalChatListener
{
    public bool IsLoaded => feed?.IsLoaded == true;
}

public static partial class HelperFunctions
{
    /// <summary>Sorts by level, the highest first. On the same level, fewer points in the star tournament come first.</summary>
    public static List<LBUserDetail> SortingAccordingToReachLevel(IEnumerable<LBUserDetail> users) =>
        [.. users.OrderByDescending(user => user.ReachLevel).ThenBy(user => user.StarTournamentScore)];
}

public sealed partial class LifeReqSendGetFunctionality
{
    /// <summary>Sends another player a life.</summary>
    public async Task<bool> AddLifeRequest(string userId) =>
        social.CurrentUser.IsCurrentUserLoaded && await social.Change(change => AddLifeRequest(change, userId));

    /// <summary>Deletes this many of the lives that wait for the player, the oldest first.</summary>
    public Task<bool> RemoveLifeRequests(int maxRemoveLives) =>
        RemoveLifeRequests([.. LivesData.Take(maxRemoveLives).Select(gift => SenderDocument.Key(gift.Time))]);
}

public sealed partial class MessageTypesClass
{
    /// <summary>All fields, for a message with its own document. A chat stores only the time, the type and the text.</summary>
    public Fields ToDictionary() => new()
    {
        [nameof(TeamID)] = TeamID,
        [nameof(UserID)] = UserID,
        [nameof(Username)] = Username,
        [nameof(Messagetime)] = Messagetime,
        [nameof(Messagetype)] = $"{Messagetype}",
        [nameof(Message)] = Message,
    };
}

internal sealed partial class OnlineUsers
{
    public IReadOnlySet<string> All => online;
}

public sealed partial class TeamDetail
{
    /// <summary>The text for the log.</summary>
    public override string ToString() =>
        $"TeamID: {TeamID}, Leader: {Leader}, TeamName: {TeamName}, TeamDESC: {TeamDESC}, Member: {Member}, Country: {Country}, "
        + $"TeamIcon: {TeamIcon}, TeamType: {TeamType}, TeamScore: {TeamScore}, RequiredLevel: {RequiredLevel}, Help: {Help}, "
        + $"TeamRequest: {TeamRequest}, TeamUserIDs: {TeamUserIDs}, TrmScore: {TrmScore}, CoLeader: {CoLeader}";
}

public sealed partial record TeamModuleScriptable
{
    public SideTab GetSideTabClass(SelectSideType type) => SideTabList.FirstOrDefault(tab => tab.selectSideType == type) ?? SideTabList[0];
}

public sealed partial class TeamPopups
{
    public void TempLogin() => ui.PopupManager.WhichPopupOn(SelectPopup.LoginPopup, isOffOtherPopup: true);

    /// <summary>Opens nothing. Only shows a toast if the player is offline.</summary>
    public void TopTeamsPopupOn()
    {
        if (ui.Game.InternetConnection.IsInternetOff) ui.Toast(ToastMessage.Offline);
    }
}

public sealed partial class Team_Chat_Operations
{
    /// <summary>Stores a message's new text. If the new text depends on the old one, use <see cref="ChangeMessage"/>.</summary>
    public Task<bool> ModifiedMessage(MessageTypesClass message) =>
        ChangeMessage(message, (_, _) => Task.FromResult<string?>(message.Message));

    public Task<bool> DeleteRequestingHeartMessages(string teamID, string userID) => social.Change(async change =>
    {
        if (await change.Read(DocumentPaths.GetChatUserDoc(teamID, userID)) is not { } sender) return;
        var deletions = Deletions(sender, [MessageType.RequestingHeartType]);
        if (deletions.Count == sender.Keys.Count()) change.Delete(sender.Path);
        else if (deletions.Count > 0) change.Update(sender.Path, deletions);
    });
}

public sealed partial class UserManager
{
    public async Task<LBUserDetail?> LoadUserIfNotLoaded(string userID) =>
        social.AllUsers.GetUserDetail(userID) ?? await GetUserFromServerByID(userID);

    public async Task<bool> RemoveUser(string userId) =>
        social.IsInReach && await social.Cloud.Delete(DocumentPaths.GetLBUserData(userId)) == CloudStatus.Done;

    /// <summary>Removes the player from their team, and their record from the cloud.</summary>
    public async Task<bool> DeleteUserRecord()
    {
        if (!await LeaveTeam() || !await RemoveUser(Me.ID))
        {
            social.Game.Log.Warn("UserManager DeleteUserRecord DeleteOperation Complete With Exception : the cloud has not done it");
            return false;
        }
        social.CurrentUserDataManager.DeleteCurrentUsersEventData();
        social.ForgetPlayer();
        return true;
    }
}
