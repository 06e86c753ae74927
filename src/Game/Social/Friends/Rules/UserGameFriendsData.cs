using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// A player's friends, and the friend requests that they have sent and received. A server shows other players only those entries that are
/// about themselves.
/// </summary>
public sealed class UserGameFriendsData
{
    private const string DocumentGameFriendsData = nameof(UserGameFriendsData);

    public List<GameFriendRequest> gameFriendRequests { get; init; } = [];
    public List<GameFriend> gameFriends { get; init; } = [];

    /// <summary>Reads a player's friends and requests. Returns null if the document is missing or can't be read.</summary>
    public static UserGameFriendsData? In(Document? document)
    {
        var read = JsonForms.Stored.Read<UserGameFriendsData>(document?.Text(DocumentGameFriendsData));
        if (read is null || read.gameFriendRequests.Contains(null!) || read.gameFriends.Contains(null!)) return null;
        return read;
    }

    public bool DoesGameFriendRequestExist(string from, string to) =>
        gameFriendRequests.Exists(request => request.sentFromUser == from && request.sentToUser == to);

    public bool DoesGameFriendExist(string userId) => Friend(userId) is not null;

    public bool DoesGameFriendExistWithFriendShipId(string id) => gameFriends.Exists(friend => friend.friendshipUniqueID == id);

    public GameFriend? Friend(string userId) => gameFriends.Find(friend => friend.userID == userId);

    public void RemoveGameFriendRequest(string from, string to) =>
        gameFriendRequests.RemoveAll(request => request.sentFromUser == from && request.sentToUser == to);

    public void RemoveGameFriend(string userId) => gameFriends.RemoveAll(friend => friend.userID == userId);

    public Fields ToFields() => new() { [DocumentGameFriendsData] = ToString() };

    public override string ToString() => JsonForms.Stored.Write(this);
}
