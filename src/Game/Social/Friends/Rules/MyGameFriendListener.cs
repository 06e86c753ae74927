using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Friends;

/// <summary>The chats with the player's friends, kept up to date.</summary>
public sealed class MyGameFriendListener
{
    /// <summary>
    /// The maximum number of chats that are always listened to. A game can have only 256 listeners in all, so the chats of older
    /// friendships are loaded when they are opened.
    /// </summary>
    private const int MaxChats = 180;

    public Signal onGameFriendshipDataChanged { get; }

    /// <summary>Raised with the id of a player who is no longer a friend.</summary>
    public Signal<string> onGameFriendshipDataRemoved { get; }

    /// <summary>The number of unseen messages in all chats together.</summary>
    public int NewMessagesCount => myGameFriendshipsData.Keys.Sum(GetNewMessagesCount);

    private string Me => friends.UserID;

    private readonly SocialData social;
    private readonly GameFriendsManager friends;
    private readonly ChatMessageContentSetter messageFilter;
    private readonly Dictionary<GameFriend, Listener> gameFriendListener = [];
    private readonly Dictionary<string, GameFriendshipData> myGameFriendshipsData = [];

    public MyGameFriendListener(SocialData social, GameFriendsManager friends)
    {
        this.social = social;
        this.friends = friends;
        messageFilter = new(social, isTeamChat: false);
        onGameFriendshipDataChanged = new(social.Game.Log);
        onGameFriendshipDataRemoved = new(social.Game.Log);
        messageFilter.TeamFetched.Listen(onGameFriendshipDataChanged.Raise, social.Life);
        social.Game.Vexo_GameDelegates.onChatStatusChanged.Listen(onGameFriendshipDataChanged.Raise, social.Life);
    }

    /// <summary>Returns the chat with a friend, or null until that chat is loaded.</summary>
    public GameFriendshipData? GetGameFriendshipDataWithUser(string id) => myGameFriendshipsData.GetValueOrDefault(id);

    /// <summary>Returns the number of unseen messages in the chat with a friend, without those that the chat hides.</summary>
    public int GetNewMessagesCount(string id) =>
        GetGameFriendshipDataWithUser(id)?.Unseen(Me)
            .Count(message => message.ToShown() is { } shown && messageFilter.CanShowMessage(shown)) ?? 0;

    /// <summary>Starts to listen to the chat with a friend, unless the game does so already.</summary>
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

    public async Task<bool> SendTeamInviteToFriend(string id)
    {
        var team = social.CurrentUser.User.TeamID;
        return team != "" && await SendChatToGameFriend(id, MessageType.RequestInviteToJoinTeam, team);
    }

    /// <summary>Answers a request for lives. One write counts the help, gives the life, and adds a message about it.</summary>
    public Task<bool> SendHelpAndRequestMessage(string id, long requestTime) => Change(id, async (chat, change) =>
    {
        var messages = chat.gameFriendChatDatas;
        var request = new GlobalChatData(id, requestTime, (int)MessageType.RequestingHeartType);
        var requestIndex = messages.FindIndex(request.IsSenderEqual);
        if (requestIndex < 0) return false;
        var text = ChatHandler.GetHeartCountFromStringFormat(messages[requestIndex].chatMessage).With(Me, social.Game.Calendar.Now);
        // Null if the request is full or the player has already helped today.
        if (text is null) return false;
        messages[requestIndex] = request with { chatMessage = text };
        chat.Append(new(Me, social.Now, (int)MessageType.HelpType, chatMessage: id));
        await social.LifeReqSendGetFunctionality.AddLifeRequest(change, id);
        social.UserManager.CountHelp(change, id);
        return true;
    });

    /// <summary>
    /// Marks all loaded messages as seen, and deletes those about a life that the player was given. The life itself is in the inbox.
    /// </summary>
    public async Task<bool> MarkAsSeen(string id)
    {
        var shown = GetGameFriendshipDataWithUser(id);
        if (shown is null || shown.GetNewMessagesCount(Me) == 0) return true;
        var last = shown.gameFriendChatDatas[^1];
        shown.OnGameFriendsShipDataChatVisited(Me);
        onGameFriendshipDataChanged.Raise();
        return await Change(id, (chat, _) =>
        {
            var isStillUnseen = chat.Unseen(Me).Any(last.IsSenderEqual);
            if (isStillUnseen) chat.OnSetLastSeenMessage(Me, last.chatTime);
            foreach (var help in shown.gameFriendChatDatas.Where(message => message.IsHelpFor(Me))) chat.DeleteFriendChatData(help);
            return Task.FromResult(true);
        });
    }

    /// <summary>Listens to the chats with the current friends, and to no others.</summary>
    internal void StartListenerIfNot()
    {
        var current = friends.userGameFriendsData.gameFriends;
        foreach (var gone in gameFriendListener.Keys.Except(current).ToList()) RemoveFriendShipData(gone);
        foreach (var friend in current.TakeLast(MaxChats)) OnListenGameFriendShipData(friend.userID);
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
        var isStored = await social.Change(async change =>
        {
            var chat = GameFriendshipData.In(await change.Read(path), Me, id) ?? await Recreate(change);
            isChanged = chat is not null && await edit(chat, change);
            if (isChanged) change.Merge(path, chat!.ToFields());
        });
        return isStored && isChanged;

        // If the friendship has just ended, its chat must not be created again.
        async Task<GameFriendshipData?> Recreate(Transaction change)
        {
            var ownRecord = UserGameFriendsData.In(await change.Read(DocumentPaths.GetFriends(Me)));
            var isFriend = ownRecord?.DoesGameFriendExistWithFriendShipId(friend.friendshipUniqueID) == true;
            return isFriend ? NewFriendship(friend) : null;
        }
    }
}
