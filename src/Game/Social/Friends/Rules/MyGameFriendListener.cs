using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>The chats of the player's own friendships, kept current. Every write changes single messages of the fresh record.</summary>
public sealed class MyGameFriendListener
{
    /// <summary>A game has 256 listeners. The chat of an earlier friend is heard from when it is opened.</summary>
    private const int MostChats = 180;

    public Signal onGameFriendshipDataChanged { get; }

    /// <summary>With the id of who is a friend no more.</summary>
    public Signal<string> onGameFriendshipDataRemoved { get; }

    /// <summary>In all chats together.</summary>
    public int NewMessagesCount => myGameFriendshipsData.Keys.Sum(GetNewMessagesCount);

    private string Me => friends.UserID;

    private readonly SocialData social;
    private readonly GameFriendsManager friends;
    private readonly ChatMessageContentSetter rows;
    private readonly Dictionary<GameFriend, Listener> gameFriendListener = [];
    private readonly Dictionary<string, GameFriendshipData> myGameFriendshipsData = [];

    public MyGameFriendListener(SocialData social, GameFriendsManager friends)
    {
        this.social = social;
        this.friends = friends;
        rows = new(social, isTeamChat: false);
        onGameFriendshipDataChanged = new(social.Game.Log);
        onGameFriendshipDataRemoved = new(social.Game.Log);
        rows.TeamFetched.Listen(onGameFriendshipDataChanged.Raise, social.Life);
        social.Game.Vexo_GameDelegates.onChatStatusChanged.Listen(onGameFriendshipDataChanged.Raise, social.Life);
    }

    /// <summary>Null until it has come.</summary>
    public GameFriendshipData? GetGameFriendshipDataWithUser(string id) => myGameFriendshipsData.GetValueOrDefault(id);

    /// <summary>Only those that he would find in the chat.</summary>
    public int GetNewMessagesCount(string id) =>
        GetGameFriendshipDataWithUser(id)?.Unseen(Me).Count(message => message.ToShown() is { } shown && rows.CanShowMessage(shown)) ?? 0;

    public void OnListenGameFriendShipData(string id)
    {
        if (Friend(id) is not { } friend || gameFriendListener.ContainsKey(friend)) return;
        gameFriendListener[friend] = social.Cloud.Listen(
            DocumentPaths.GetFriendship(friend.friendshipUniqueID), document => SetUserGameFriendShipData(friend, document), social.Life);
    }

    public Task<bool> SendChatToGameFriend(string id, MessageType kind, string text) => Change(id, (chat, change) =>
    {
        chat.Append(new(Me, social.Now, (int)kind, MessageTypesClass.Clean(kind, text)));
        if (kind == MessageType.RequestingHeartType) change.Stored += social.Game.Vexo_GameDelegates.Raise_RequestHeartHelp;
        return Task.FromResult(true);
    });

    public async Task<bool> SendTeamInviteToFriend(string id) => social.CurrentUser.User.TeamID is not "" and var team
        && await SendChatToGameFriend(id, MessageType.RequestInviteToJoinTeam, team);

    /// <summary>One write counts the help and gives the life. The message that tells of it is no second life.</summary>
    public Task<bool> SendHelpAndRequestMessage(string id, long requestTime) => Change(id, async (chat, change) =>
    {
        var all = chat.gameFriendChatDatas;
        var asked = new GlobalChatData(id, requestTime, (int)MessageType.RequestingHeartType);
        var place = all.FindIndex(asked.IsSenderEqual);
        if (place < 0
            || ChatHandler.GetHeartCountFromStringFormat(all[place].chatMessage).With(Me, social.Game.Calendar.Now) is not { } text)
            return false;
        all[place] = asked with { chatMessage = text };
        chat.Append(new(Me, social.Now, (int)MessageType.HelpType, id));
        await social.LifeReqSendGetFunctionality.AddLifeRequest(change, id);
        social.UserManager.CountHelp(change, id);
        return true;
    });

    /// <summary>The player has seen all that this game has of the chat. The helps among it go: their lives are in his inbox.</summary>
    public async Task<bool> MarkAsSeen(string id)
    {
        if (GetGameFriendshipDataWithUser(id) is not { gameFriendChatDatas: [.., var last] } shown || shown.GetNewMessagesCount(Me) == 0)
            return true;
        shown.OnGameFriendsShipDataChatVisited(Me);
        onGameFriendshipDataChanged.Raise();
        return await Change(id, (chat, _) =>
        {
            if (chat.Unseen(Me).Any(last.IsSenderEqual)) chat.OnSetLastSeenMessage(Me, last.chatTime);
            foreach (var help in shown.gameFriendChatDatas.Where(message => message.IsHelpFor(Me))) chat.DeleteFriendChatData(help);
            return Task.FromResult(true);
        });
    }

    /// <summary>Listens to the chats of those who are friends now, and to no others.</summary>
    internal void StartListenerIfNot()
    {
        var all = friends.userGameFriendsData.gameFriends;
        foreach (var gone in gameFriendListener.Keys.Except(all).ToList()) RemoveFriendShipData(gone);
        foreach (var friend in all.TakeLast(MostChats)) OnListenGameFriendShipData(friend.userID);
    }

    internal GameFriendshipData NewFriendship(GameFriend friend) => new()
    {
        friendshipUniqueID = friend.friendshipUniqueID,
        friendIds = [friend.userID, Me],
        friendshipStartDateTime = social.Now,
        lastSeenMessageTime = [0, 0],
    };

    private void SetUserGameFriendShipData(GameFriend friend, Document? document)
    {
        myGameFriendshipsData[friend.userID] = GameFriendshipData.In(document, Me, friend.userID) ?? NewFriendship(friend);
        onGameFriendshipDataChanged.Raise();
    }

    private void RemoveFriendShipData(GameFriend gone)
    {
        gameFriendListener[gone].Dispose();
        gameFriendListener.Remove(gone);
        myGameFriendshipsData.Remove(gone.userID);
        onGameFriendshipDataRemoved.Raise(gone.userID);
    }

    private GameFriend? Friend(string id) =>
        friends.userGameFriendsData.Friend(id) is { } friend && DocumentPath.IsName(friend.friendshipUniqueID) ? friend : null;

    private async Task<bool> Change(string id, Func<GameFriendshipData, Transaction, Task<bool>> edit)
    {
        if (Friend(id) is not { } friend) return false;
        var path = DocumentPaths.GetFriendship(friend.friendshipUniqueID);
        var isChanged = false;
        return await social.Change(async change =>
        {
            var chat = GameFriendshipData.In(await change.Read(path), Me, id) ?? await MadeAnew(change);
            isChanged = chat is not null && await edit(chat, change);
            if (isChanged) change.Merge(path, chat!.ToFields());
        }) && isChanged;

        // Not for a friendship that has just been ended.
        async Task<GameFriendshipData?> MadeAnew(Transaction change) =>
            UserGameFriendsData.In(await change.Read(DocumentPaths.GetFriends(Me))) is { } mine
                && mine.DoesGameFriendExistWithFriendShipId(friend.friendshipUniqueID) ? NewFriendship(friend) : null;
    }
}
