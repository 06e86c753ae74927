using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// The player's friends and requests, kept current. Each deed is one transaction on the fresh documents of both players, and is true
/// when things then stand as it wanted them.
/// </summary>
public sealed class GameFriendsManager : IFriends
{
    public UserGameFriendsData userGameFriendsData { get; private set; } = new();

    /// <summary>The record has come, and those whom it names have been fetched.</summary>
    public bool isInitialized { get; private set; }

    public Signal onGameFriendsDataChanged { get; }

    public MyGameFriendListener Chats { get; }

    public string UserID { get; private set; } = "";

    /// <summary>In the order in which they became friends; only those who are loaded.</summary>
    public List<LBUserDetail> GetMyFriends => Loaded(userGameFriendsData.gameFriends.Select(friend => friend.userID));

    /// <summary>Those who wait for the player's answer, the earliest first; only those who are loaded.</summary>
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
        var news = social.Game.Vexo_GameDelegates;
        news.onLeaderboardUserDataParsed.Listen(Listen, social.Life);
        news.onLogout.Listen(Clear, social.Life);
    }

    /// <summary>Done at once when all is there. False after ten seconds without it, offline, or signed out.</summary>
    public async Task<bool> InitializeGameFriendsManagerData()
    {
        if (social.PlayerId is null || !await social.APIHandler.LoadUserAndTeamsIfNotLoaded()) return false;
        Listen();
        return isInitialized || await social.APIHandler.Until(() => isInitialized);
    }

    public bool IsUserMyFriend(string id) => userGameFriendsData.DoesGameFriendExist(id);

    public bool IsSentRequest(string id) => userGameFriendsData.DoesGameFriendRequestExist(UserID, id);

    public bool IsHaveRequestFrom(string id) => userGameFriendsData.DoesGameFriendRequestExist(id, UserID);

    /// <summary>Nothing is sent to one whose own request waits for the player's answer.</summary>
    public async Task<bool> SendFriendRequest(string id) => !IsHaveRequestFrom(id) && await AddNewGameFriend(id);

    /// <summary>Makes the friendship if the other has asked for it, perhaps at this very moment; else asks him.</summary>
    public Task<bool> AddNewGameFriend(string id) => With(id, (change, mine, his) =>
    {
        if (mine.DoesGameFriendExist(id) || Befriend(change, id, mine, his)) return true;
        foreach (var record in new[] { mine, his }.Where(record => !record.DoesGameFriendRequestExist(UserID, id)))
            record.gameFriendRequests.Add(new(UserID, id, social.Now));
        return true;
    });

    /// <summary>False also when he has taken his request back.</summary>
    public Task<bool> AcceptGameFriendRequest(string id) =>
        With(id, (change, mine, his) => mine.DoesGameFriendExist(id) || Befriend(change, id, mine, his));

    public Task<bool> DeleteGameFriendRequest(string id) => With(id, (_, mine, his) => Drop(id, UserID, mine, his));

    public Task<bool> DeleteSentGameFriendRequest(string id) => With(id, (_, mine, his) => Drop(UserID, id, mine, his));

    /// <summary>Their chat goes too.</summary>
    public Task<bool> RemoveFriend(string id) => With(id, (change, mine, his) =>
    {
        if (mine.Friend(id)?.friendshipUniqueID is { } chat && DocumentPath.IsName(chat)) DeleteFriendChat(change, chat);
        mine.RemoveGameFriend(id);
        his.RemoveGameFriend(UserID);
        return Drop(id, UserID, mine, his) && Drop(UserID, id, mine, his);
    });

    /// <summary>Ends every friendship and every request, for a player who deletes his data.</summary>
    public async Task<bool> DeleteAll()
    {
        if (!await InitializeGameFriendsManagerData()) return false;
        foreach (var id in Named().ToList())
            if (!await RemoveFriend(id)) return false;
        return await social.Cloud.Delete(DocumentPaths.GetFriends(UserID)) is CloudStatus.Done or CloudStatus.Missing;
    }

    public string GenerateUniqueFriendShipID() =>
        social.Game.Calendar.Now.ToString("yyMMddHHmmssff", CultureInfo.InvariantCulture) + social.Dice.Next(10000, 99999);

    private static void DeleteFriendChat(Transaction change, string chat) => change.Delete(DocumentPaths.GetFriendship(chat));

    private static bool Drop(string from, string to, params UserGameFriendsData[] records)
    {
        foreach (var record in records) record.RemoveGameFriendRequest(from, to);
        return true;
    }

    // A request counts only while it stands in its sender's own record: nobody else can write it there.
    private bool Befriend(Transaction change, string id, UserGameFriendsData mine, UserGameFriendsData his)
    {
        var hasAsked = his.DoesGameFriendRequestExist(id, UserID);
        Drop(id, UserID, mine, his);
        if (!hasAsked) return false;
        Drop(UserID, id, mine, his);
        var chat = GenerateUniqueFriendShipID();
        mine.gameFriends.Add(new(id, chat));
        his.RemoveGameFriend(UserID);
        his.gameFriends.Add(new(UserID, chat));
        change.Set(DocumentPaths.GetFriendship(chat), Chats.NewFriendship(new(id, chat)).ToFields());
        return true;
    }

    private async Task<bool> With(string id, Func<Transaction, UserGameFriendsData, UserGameFriendsData, bool> edit)
    {
        if (!await InitializeGameFriendsManagerData() || id == UserID || !DocumentPath.IsName(id)) return false;
        var isSo = false;
        return await social.Change(async change =>
        {
            string[] paths = [DocumentPaths.GetFriends(UserID), DocumentPaths.GetFriends(id)];
            List<UserGameFriendsData> records = [];
            foreach (var path in paths) records.Add(UserGameFriendsData.In(await change.Read(path)) ?? new());
            var before = records.ConvertAll(record => record.ToString());
            isSo = edit(change, records[0], records[1]);
            foreach (var (i, record) in records.Index())
                if (record.ToString() != before[i]) change.Merge(paths[i], record.ToFields());
        }) && isSo;
    }

    private IEnumerable<string> Named() => userGameFriendsData.gameFriends.Select(friend => friend.userID)
        .Concat(userGameFriendsData.gameFriendRequests.SelectMany(request => new[] { request.sentFromUser, request.sentToUser }))
        .Distinct().Where(id => id != UserID && DocumentPath.IsName(id));

    private List<LBUserDetail> Loaded(IEnumerable<string> ids) =>
        [.. ids.Distinct().Where(id => id != UserID).Select(social.AllUsers.GetUserDetail).OfType<LBUserDetail>()];

    private void Listen()
    {
        if (social.PlayerId is not { } id || id == UserID) return;
        Clear();
        UserID = id;
        listener = social.Cloud.Listen(DocumentPaths.GetFriends(id), document => social.Run(SetUserGameFriendsData(document)), social.Life);
    }

    private async Task SetUserGameFriendsData(Document? document)
    {
        var record = userGameFriendsData = document is null ? new() : UserGameFriendsData.In(document) ?? userGameFriendsData;
        record.gameFriendRequests.RemoveAll(request => IsUserMyFriend(request.sentFromUser) || IsUserMyFriend(request.sentToUser));
        Chats.StartListenerIfNot();
        await social.LoadTeamUsers.LoadUsersData(Named());
        if (record != userGameFriendsData) return;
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
        Chats.StartListenerIfNot();
        onGameFriendsDataChanged.Raise();
    }
}
