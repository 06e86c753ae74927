using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Reads and writes players' records.</summary>
public sealed partial class UserManager(SocialData social)
{
    private const int MaxFoundByName = 25;

    private LBUserDetail Me => social.CurrentUser.User;

    private readonly TaskQueue updates = new();

    /// <summary>Writes the changes in a player's record. A server refuses most changes to other players' records.</summary>
    public Task<bool> UpdateUserToServer(LBUserDetail user) => updates.Run(() => WriteChanges(user));

    /// <summary>Changes a record based on its current values in the cloud.</summary>
    /// <param name="edit">Returns false to write nothing. May be called repeatedly.</param>
    public Task<bool> ChangeUser(string id, Func<LBUserDetail, bool> edit) => social.Change(async change =>
    {
        if (await Read(change, id) is { } user && edit(user)) Write(change, user);
    });

    /// <summary>Reads a record without using the cache.</summary>
    public async Task<Answer<LBUserDetail>> FetchUser(string ID)
    {
        var answer = await Read(ID);
        if (answer.IsMissing) social.Game.Log.Debug($"FetchUser userdoct is null: {ID}");
        return new(answer.Status, answer.IsThere ? new(answer.Value) : null);
    }

    /// <summary>Reloads a player into the cache. Null when they don't exist or can't be read.</summary>
    public async Task<LBUserDetail?> GetUserFromServerByID(string UserID)
    {
        var answer = await Read(UserID);
        return answer.Value is { } document ? social.AllUsers.Take(document) : null;
    }

    /// <summary>Finds players whose name contains this text, in any letter case. Null on failure.</summary>
    public async Task<List<LBUserDetail>?> GetUsersFromServerByName(string UserName)
    {
        if (!social.IsInReach) return null;
        var named = new Query(DocumentPaths.GetLBDataPath).WherePart(LBUserDetail.DisplayName_Path, UserName).Take(MaxFoundByName);
        return (await social.Cloud.Find(named)).Value?.Select(social.AllUsers.Take).ToList();
    }

    /// <summary>Updates the player's public record from their save.</summary>
    public Task<bool> UpdatedUserIfRequire(bool isForceUpdate = false) => updates.Run(async () =>
    {
        if (!social.IsInReach || Me.ID != social.PlayerId) return false;
        var user = Me;
        var sync = social.CurrentUserDataManager;
        // IsUpdateRequireWithLocalDB also copies the save's values into the player's record.
        var isUpToDate = !sync.IsUpdateRequireWithLocalDB();
        if (isUpToDate && !isForceUpdate)
        {
            sync.WrittenValues?.Remember();
            await social.TeamManager.Rescore();
            return true;
        }

        social.CurrentTeam.UpdateTeam();
        social.AllUsersListener.FollowLeaderboards();
        social.Game.Vexo_GameDelegates.RaiseOnUserDataChanged();
        // Reads the record again, because a device that was asleep may have missed changes from another one.
        var found = await Read(user.ID);
        var isSamePlayer = user == Me && user.ID == social.PlayerId;
        if (!found.IsThere || !isSamePlayer) return false;
        social.AllUsers.Take(found.Value);
        var hasChanges = sync.IsUpdateRequireWithLocalDB();
        var valuesToRemember = sync.WrittenValues;
        if ((hasChanges || isForceUpdate) && !await WriteChanges(user)) return false;
        valuesToRemember?.Remember();
        await social.TeamManager.Rescore();
        return true;
    });

    /// <summary>Loads the signed-in player's record, or creates it if it certainly doesn't exist.</summary>
    public async Task<bool> CreateOrUpdateCurrentUserDetails()
    {
        if (social.PlayerId is not { } id) return false;
        var found = await Read(id);
        var isNew = found.IsMissing;
        if (isNew && await AddUser(NewPlayer(id))) found = await Read(id);
        if (found.Value?.Text(LBUserDetail.TeamID_Path) is { Length: > 0 } team && await social.TeamMembership.ClearTeamIfNotMember(team))
            found = await Read(id);
        if (!found.IsThere || social.PlayerId != id) return false;

        social.CurrentUser.SetCurrentUser(social.AllUsers.Take(found.Value));
        social.CurrentUserDataManager.SetCurrentUserIntegerKeysOnLocal();
        social.AllUsersListener.UpdateListeners();
        if (isNew)
        {
            social.Game.Log.Debug("username : not found user in the cloud add new");
            social.Game.Vexo_GameDelegates.RaiseOnUserDataParsed();
        }
        await UpdatedUserIfRequire(isForceUpdate: true);
        return true;
    }

    /// <summary>Stores a new record, unless it exists already.</summary>
    public Task<bool> AddUser(LBUserDetail user) => social.Change(async change =>
    {
        Stamp(user);
        if (await Read(change, user.ID) is null) change.Set(DocumentPaths.GetLBUserData(user.ID), user.ToDictionary());
    });

    /// <summary>
    /// Deletes the player's public data: removes them from their team, deletes their chat messages, and reduces the record to an id with a
    /// generated name.
    /// </summary>
    public async Task<bool> DeleteUserEventData()
    {
        return await LeaveTeam() && await social.WrittenChats.DeleteOwnMessages() && await ChangeUser(Me.ID, user =>
        {
            user.DeleteEventData();
            user.DisplayName = social.CurrentUserDataManager.MakeName("UserN");
            user.EmailId = "";
            user.LoggedInDeviceID = "";
            return true;
        });
    }

    /// <summary>Counts a life as sent by the player and received by the other, in the transaction that gives it.</summary>
    internal void CountHelp(Transaction change, string receiver)
    {
        change.Update(DocumentPaths.GetLBUserData(Me.ID), new() { [nameof(LBUserDetail.Help)] = Fields.Increment(1) });
        change.Update(DocumentPaths.GetLBUserData(receiver), new() { [nameof(LBUserDetail.Request)] = Fields.Increment(1) });
    }

    internal static async Task<LBUserDetail?> Read(Transaction change, string id) =>
        await change.Read(DocumentPaths.GetLBUserData(id)) is { } document ? new(document) : null;

    internal void Write(Transaction change, LBUserDetail user)
    {
        Stamp(user);
        user.WriteChanges(change, DocumentPaths.GetLBUserData(user.ID));
    }

    private async Task<bool> WriteChanges(LBUserDetail user)
    {
        if (!social.IsInReach || string.IsNullOrWhiteSpace(user.ID) || !await social.APIHandler.FetchTime()) return false;
        Stamp(user);
        var isDone = await user.WriteChanges(social.Cloud, DocumentPaths.GetLBUserData(user.ID));
        if (!isDone) social.Game.Log.Warn($"UserManager Update Complete With Exception : the record {user.ID} was not written");
        return isDone;
    }

    private async Task<bool> LeaveTeam() => (social.CurrentUser.IsCurrentUserLoaded || await CreateOrUpdateCurrentUserDetails())
        && (Me.TeamID == "" || await social.TeamMembership.LeaveTeam_JoinNewIfProvided() == TeamResult.Done);

    private LBUserDetail NewPlayer(string id)
    {
        var name = social.Prefs.GetString(DBKeys.Login_UserName).Trim();
        return new()
        {
            ID = id,
            DisplayName = name != "" ? name : social.CurrentUserDataManager.MakeName("UserN"),
            Country = social.Country,
            ReachLevel = social.Game.MyDB.CurrentLevel,
        };
    }

    private async Task<Answer<Document>> Read(string id)
    {
        if (!DocumentPath.IsName(id)) return new(CloudStatus.Missing);
        if (!social.IsInReach) return new(CloudStatus.Offline);
        var answer = await social.Cloud.Read(DocumentPaths.GetLBUserData(id));
        if (answer.HasFailed && social.IsInReach) social.Game.Log.Warn($"UserManager FatchUser Complete With Exception : {answer.Status}");
        return answer;
    }

    /// <summary>Sets the time of the player's last activity, plus some random seconds. Other players' records keep their time.</summary>
    private void Stamp(LBUserDetail user)
    {
        if (user.ID == social.PlayerId) user.LastUpdateTime = social.Now + social.Dice.Next(1, 30);
    }
}
