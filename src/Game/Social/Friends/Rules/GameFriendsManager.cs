using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The player's friends and friend requests, kept up to date. Each action is one transaction on the fresh documents of both players. The
/// action returns true if the documents are in the wanted state afterwards, even if nothing had to change.
/// </summary>
public sealed class GameFriendsManager : IFriends
{
    public UserGameFriendsData userGameFriendsData { get; private set; } = new();

    /// <summary>Whether the player's record is loaded, together with the players whom the record names.</summary>
    public bool isInitialized { get; private set; }

    public Signal onGameFriendsDataChanged { get; }

    public MyGameFriendListener Chats { get; }

    public string UserID { get; private set; } = "";

    /// <summary>The friends, in the order in which the friendships began. Players who aren't loaded are left out.</summary>
    public List<LBUserDetail> GetMyFriends => Loaded(userGameFriendsData.gameFriends.Select(friend => friend.userID));

    /// <summary>The players whose friend requests are unanswered, the earliest first. Players who aren't loaded are left out.</summary>
    public List<LBUserDetail> GetCurrentExistedAskToAddUsers => Loaded(Received.Select(request => request.sentFromUser));

    public int GetRequestToRespondCount => Received.Count();

    private IEnumerable<GameFriendRequest> Received =>
        userGameFriendsData.gameFriendRequests.Where(request => request.sentToUser == UserID);

    private readonly SocialData social;
    private Listener? listener;

    public GameFriendsManager(SocialData social)
    {
        this.social = social;
        onGameFriendsDataChanged = new(social.Game.Log);
        Chats = new(social, this);
        var signals = social.Game.Vexo_GameDelegates;
        signals.onLeaderboardUserDataParsed.Listen(Listen, social.Life);
        signals.onLogout.Listen(Clear, social.Life);
    }

    /// <summary>
    /// Loads the player's friends, and keeps them up to date. Returns at once if they are loaded already. Returns false if the player is
    /// signed out or offline, or after a time-out of ten seconds.
    /// </summary>
    public async Task<bool> InitializeGameFriendsManagerData()
    {
        if (social.PlayerId is null) return false;
        var areUsersLoaded = await social.APIHandler.LoadUserAndTeamsIfNotLoaded();
        if (!areUsersLoaded) return false;
        Listen();
        return isInitialized || await social.APIHandler.Until(() => isInitialized);
    }

    public bool IsUserMyFriend(string id) => userGameFriendsData.DoesGameFriendExist(id);

    public bool IsSentRequest(string id) => userGameFriendsData.DoesGameFriendRequestExist(UserID, id);

    public bool IsHaveRequestFrom(string id) => userGameFriendsData.DoesGameFriendRequestExist(id, UserID);

    /// <summary>Sends a friend request, unless the other player's own request waits for an answer.</summary>
    public async Task<bool> SendFriendRequest(string id) => !IsHaveRequestFrom(id) && await AddNewGameFriend(id);

    /// <summary>Makes the friendship if the other player has asked for it. Otherwise sends a request.</summary>
    public Task<bool> AddNewGameFriend(string id) => ChangeBoth(id, (change, ownRecord, otherRecord) =>
    {
        if (ownRecord.DoesGameFriendExist(id)) return true;
        var isAccepted = AcceptIfAsked(change, id, ownRecord, otherRecord);
        if (isAccepted) return true;
        foreach (var record in new[] { ownRecord, otherRecord }.Where(record => !record.DoesGameFriendRequestExist(UserID, id)))
            record.gameFriendRequests.Add(new(UserID, id, social.Now));
        return true;
    });

    /// <summary>Accepts a friend request. Returns false if the request has been taken back.</summary>
    public Task<bool> AcceptGameFriendRequest(string id) => ChangeBoth(id, (change, ownRecord, otherRecord) =>
        ownRecord.DoesGameFriendExist(id) || AcceptIfAsked(change, id, ownRecord, otherRecord));

    public Task<bool> DeleteGameFriendRequest(string id) => ChangeBoth(id, (_, ownRecord, otherRecord) =>
    {
        RemoveRequest(id, UserID, ownRecord, otherRecord);
        return true;
    });

    public Task<bool> DeleteSentGameFriendRequest(string id) => ChangeBoth(id, (_, ownRecord, otherRecord) =>
    {
        RemoveRequest(UserID, id, ownRecord, otherRecord);
        return true;
    });

    /// <summary>Ends a friendship, and deletes the chat and any friend requests of the two players.</summary>
    public Task<bool> RemoveFriend(string id) => ChangeBoth(id, (change, ownRecord, otherRecord) =>
    {
        if (ownRecord.Friend(id)?.friendshipUniqueID is { } chat && DocumentPath.IsName(chat)) DeleteFriendChat(change, chat);
        ownRecord.RemoveGameFriend(id);
        otherRecord.RemoveGameFriend(UserID);
        RemoveRequest(id, UserID, ownRecord, otherRecord);
        RemoveRequest(UserID, id, ownRecord, otherRecord);
        return true;
    });

    /// <summary>Ends every friendship and every request, for a player who deletes their data.</summary>
    public async Task<bool> DeleteAll()
    {
        var isLoaded = await InitializeGameFriendsManagerData();
        if (!isLoaded) return false;
        foreach (var id in IdsInRecord().ToList())
        {
            var isRemoved = await RemoveFriend(id);
            if (!isRemoved) return false;
        }
        var status = await social.Cloud.Delete(DocumentPaths.GetFriends(UserID));
        return status is CloudStatus.Done or CloudStatus.Missing;
    }

    public string GenerateUniqueFriendShipID() =>
        social.Game.Calendar.Now.ToString("yyMMddHHmmssff", CultureInfo.InvariantCulture) + social.Dice.Next(10000, 99999);

    private static void DeleteFriendChat(Transaction change, string chat) => change.Delete(DocumentPaths.GetFriendship(chat));

    private static void RemoveRequest(string from, string to, UserGameFriendsData ownRecord, UserGameFriendsData otherRecord)
    {
        ownRecord.RemoveGameFriendRequest(from, to);
        otherRecord.RemoveGameFriendRequest(from, to);
    }

    /// <summary>Makes the friendship if the other player has sent a request. Returns false if there is none.</summary>
    private bool AcceptIfAsked(Transaction change, string id, UserGameFriendsData ownRecord, UserGameFriendsData otherRecord)
    {
        // A request counts only if it is in the sender's own record, because nobody else can add one there.
        var hasAsked = otherRecord.DoesGameFriendRequestExist(id, UserID);
        RemoveRequest(id, UserID, ownRecord, otherRecord);
        if (!hasAsked) return false;
        RemoveRequest(UserID, id, ownRecord, otherRecord);
        var chat = GenerateUniqueFriendShipID();
        ownRecord.gameFriends.Add(new(id, chat));
        otherRecord.RemoveGameFriend(UserID);
        otherRecord.gameFriends.Add(new(UserID, chat));
        change.Set(DocumentPaths.GetFriendship(chat), Chats.NewFriendship(new(id, chat)).ToFields());
        return true;
    }

    /// <summary>Edits the player's own record and that of another player in one transaction.</summary>
    /// <param name="edit">Gets the player's own record before the other one. Returns whether the action has succeeded.</param>
    private async Task<bool> ChangeBoth(string id, Func<Transaction, UserGameFriendsData, UserGameFriendsData, bool> edit)
    {
        var isLoaded = await InitializeGameFriendsManagerData();
        if (!isLoaded || id == UserID || !DocumentPath.IsName(id)) return false;
        var isDone = false;
        var isStored = await social.Change(async change =>
        {
            string[] paths = [DocumentPaths.GetFriends(UserID), DocumentPaths.GetFriends(id)];
            List<UserGameFriendsData> records = [];
            foreach (var path in paths) records.Add(UserGameFriendsData.In(await change.Read(path)) ?? new());
            var before = records.ConvertAll(record => record.ToString());
            isDone = edit(change, records[0], records[1]);
            foreach (var (i, record) in records.Index())
                if (record.ToString() != before[i]) change.Merge(paths[i], record.ToFields());
        });
        return isStored && isDone;
    }

    /// <summary>Returns the ids of all friends, and of all players with whom a request is open.</summary>
    private IEnumerable<string> IdsInRecord() => userGameFriendsData.gameFriends.Select(friend => friend.userID)
        .Concat(userGameFriendsData.gameFriendRequests.SelectMany(request => new[] { request.sentFromUser, request.sentToUser }))
        .Distinct().Where(id => id != UserID && DocumentPath.IsName(id));

    private List<LBUserDetail> Loaded(IEnumerable<string> ids) =>
        [.. ids.Distinct().Where(id => id != UserID).Select(social.AllUsers.GetUserDetail).OfType<LBUserDetail>()];

    /// <summary>Starts to listen to the player's record, unless the game does so already.</summary>
    private void Listen()
    {
        if (social.PlayerId is not { } id || id == UserID) return;
        Clear();
        UserID = id;
        listener = social.Cloud.Listen(DocumentPaths.GetFriends(id), document => social.Run(SetUserGameFriendsData(document)), social.Life);
    }

    private async Task SetUserGameFriendsData(Document? document)
    {
        // If the document can't be read, the friends stay as they were.
        var record = document is null ? new() : UserGameFriendsData.In(document) ?? userGameFriendsData;
        userGameFriendsData = record;
        record.gameFriendRequests.RemoveAll(request => IsUserMyFriend(request.sentFromUser) || IsUserMyFriend(request.sentToUser));
        Chats.StartListenerIfNot();
        await social.LoadTeamUsers.LoadUsersData(IdsInRecord());
        var isOutdated = userGameFriendsData != record;
        if (isOutdated) return;
        isInitialized = true;
        onGameFriendsDataChanged.Raise();
    }

    private void Clear()
    {
        listener?.Dispose();
        listener = null;
        UserID = "";
        isInitialized = false;
        userGameFriendsData = new();
        // Without friends, this only stops listening.
        Chats.StartListenerIfNot();
        onGameFriendsDataChanged.Raise();
    }
}
