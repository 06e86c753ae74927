using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Reads and writes players' records.</summary>
public sealed partial class UserManager(SocialData social)
{
    private const int MostFoundByName = 25;

    private LBUserDetail Me => social.CurrentUser.User;

    private readonly WorkInTurn updates = new();

    /// <summary>Writes what was changed in a record. On another player's, a server allows only a visit.</summary>
    public Task<bool> UpdateUserToServer(LBUserDetail user) => updates.Run(() => WriteChanges(user));

    /// <summary>Edits a record as it is in the cloud at this moment, for a change that hangs on what it says.</summary>
    /// <param name="edit">May run more than once. False: nothing is to be written.</param>
    public Task<bool> ChangeUser(string id, Func<LBUserDetail, bool> edit) => social.Change(async change =>
    {
        if (await Read(change, id) is { } user && edit(user)) Write(change, user);
    });

    /// <summary>A record of its own, beside the cache.</summary>
    public async Task<Answer<LBUserDetail>> FetchUser(string ID)
    {
        var answer = await Read(ID);
        if (answer.IsMissing) social.Game.Log.Debug($"FetchUser userdoct is null: {ID}");
        return new(answer.Status, answer.IsThere ? new(answer.Value) : null);
    }

    /// <summary>Reads a player afresh, into the cache. Null when he is missing or can't be read.</summary>
    public async Task<LBUserDetail?> GetUserFromServerByID(string UserID)
    {
        var answer = await Read(UserID);
        return answer.Value is { } document ? social.AllUsers.Take(document) : null;
    }

    /// <summary>Those whose name has this part, in either letter case; null when it can't be found out.</summary>
    public async Task<List<LBUserDetail>?> GetUsersFromServerByName(string UserName)
    {
        if (!social.IsInReach) return null;
        var named = new Query(DocumentPaths.GetLBDataPath).WherePart(LBUserDetail.DisplayName_Path, UserName).Take(MostFoundByName);
        return (await social.Cloud.Find(named)).Value?.Select(social.AllUsers.Take).ToList();
    }

    /// <summary>Brings the player's record in line with the store, and writes it if that has changed it.</summary>
    public Task<bool> UpdatedUserIfRequire(bool isForceUpdate = false) => updates.Run(async () =>
    {
        if (!social.IsInReach || Me.ID != social.PlayerId) return false;
        var me = Me;
        var level = Me.ReachLevel;
        var store = social.CurrentUserDataManager;
        if (!store.IsUpdateRequireWithLocalDB() && !isForceUpdate) return IsSaid(store.Said);
        social.CurrentTeam.UpdateTeam();
        social.AllUsersListener.FollowLeaderboards();
        social.Game.Vexo_GameDelegates.RaiseOnUserDataChanged();
        // What he has done elsewhere while this machine slept may not have been heard of yet.
        var found = await Read(me.ID);
        if (!found.IsThere || me != Me || me.ID != social.PlayerId) return false;
        social.AllUsers.Take(found.Value);
        var isRequired = store.IsUpdateRequireWithLocalDB();
        var said = store.Said;
        if (!isRequired && !isForceUpdate) return IsSaid(said);
        if (!await WriteChanges(me)) return false;
        if (level != Me.ReachLevel && Me.TeamID != "") await social.TeamManager.Rescore(Me.TeamID);
        return IsSaid(said);

        static bool IsSaid(LastSaid? said)
        {
            said?.Keep();
            return true;
        }
    });

    /// <summary>Takes up the record of the player who is signed in, or makes one where it is certain that there is none.</summary>
    public async Task<bool> CreateOrUpdateCurrentUserDetails()
    {
        if (social.PlayerId is not { } id) return false;
        var found = await Read(id);
        var isNew = found.IsMissing;
        if (isNew && await AddUser(NewPlayer(id))) found = await Read(id);
        if (found.Value?.Text(LBUserDetail.TeamID_Path) is { Length: > 0 } team && await social.TeamMembership.CheckMembership(team))
            found = await Read(id);
        if (!found.IsThere || social.PlayerId != id) return false;

        social.CurrentUser.SetCurrentUser(social.AllUsers.Take(found.Value));
        social.CurrentUserDataManager.SetCurrentUserIntegerKeysOnLocal();
        social.AllUsersListener.FollowPlayer();
        if (isNew)
        {
            social.Game.Log.Debug("username : not found user in the cloud add new");
            social.Game.Vexo_GameDelegates.RaiseOnUserDataParsed();
        }
        await UpdatedUserIfRequire(isForceUpdate: true);
        return true;
    }

    /// <summary>Makes the document of a record, unless there is one.</summary>
    public Task<bool> AddUser(LBUserDetail user) => social.Change(async change =>
    {
        Stamp(user);
        if (await Read(change, user.ID) is null) change.Set(DocumentPaths.GetLBUserData(user.ID), user.ToDictionary());
    });

    /// <summary>
    /// Takes the player out of their team and their words out of its chat, and leaves of the record an id with a made-up name. For when
    /// they delete their data.
    /// </summary>
    public async Task<bool> DeleteUserEventData()
    {
        return await LeaveTeam() && await social.WrittenChats.TakeBackWords() && await ChangeUser(Me.ID, user =>
        {
            user.DeleteEventData();
            user.DisplayName = social.CurrentUserDataManager.MakeName("UserN");
            user.EmailId = "";
            user.LoggedInDeviceID = "";
            return true;
        });
    }

    /// <summary>One more life sent by the player, and one more received by another, as a part of the write that gives it.</summary>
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

    private LBUserDetail NewPlayer(string id) => new()
    {
        ID = id,
        DisplayName = social.Prefs.GetString(DBKeys.Login_UserName).Trim() is not "" and var name
            ? name : social.CurrentUserDataManager.MakeName("UserN"),
        Country = social.Country,
        ReachLevel = social.Game.MyDB.CurrentLevel,
    };

    private async Task<Answer<Document>> Read(string id)
    {
        if (!DocumentPath.IsName(id)) return new(CloudStatus.Missing);
        if (!social.IsInReach) return new(CloudStatus.Offline);
        var answer = await social.Cloud.Read(DocumentPaths.GetLBUserData(id));
        if (answer.HasFailed && social.IsInReach) social.Game.Log.Warn($"UserManager FatchUser Complete With Exception : {answer.Status}");
        return answer;
    }

    /// <summary>Says when the player was last here, which nobody says for another.</summary>
    private void Stamp(LBUserDetail user)
    {
        if (user.ID == social.PlayerId) user.LastUpdateTime = social.Now + social.Dice.Next(1, 30);
    }
}
