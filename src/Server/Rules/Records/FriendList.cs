/*
 * Turns the JSON text in one field of a document into a list of friends and friend requests, and
 * splits or merges that list by the other player concerned. About and Without divide a list into
 * two parts, and With puts a changed part back. They build new lists and leave this one as it was.
 * Entries are records, so they are compared by value.
 */
using System.Text.Json.Serialization;
using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>A player's friends, and the friend requests from and to the player.</summary>
internal sealed record FriendList
{
    public const string Field = "UserGameFriendsData";

    [JsonPropertyName("gameFriendRequests")]
    public List<Request> Requests { get; init; } = [];

    [JsonPropertyName("gameFriends")]
    public List<Friend> Friends { get; init; } = [];

    public static FriendList? In(Document? document)
    {
        var list = JsonText.Strict.Read<FriendList>(document?.Text(Field));
        // The serializer doesn't enforce nullability for the elements of a list, so null entries
        // are caught here. Otherwise Concerns would throw on them.
        return list is null || list.Requests.Contains(null!) || list.Friends.Contains(null!) ? null : list;
    }

    public bool HasSentRequestTo(string? player) => Requests.Exists(each => each.SentToUser == player);

    public FriendList About(string? player) => Part(player, isAbout: true);

    public FriendList Without(string? player) => Part(player, isAbout: false);

    /// <summary>Replaces the entries about one player. Entries that stay keep their places, and new ones come last.</summary>
    public FriendList With(string? player, FriendList part)
    {
        var partRequests = part.Requests.ToHashSet();
        var partFriends = part.Friends.ToHashSet();
        // Union keeps the first of equal entries: for B, [A, B1, C] with the part [B1, B2] becomes
        // [A, B1, C, B2], and with an empty part [A, C].
        return new()
        {
            Requests = [.. Requests.Where(each => !each.Concerns(player) || partRequests.Contains(each)).Union(part.Requests)],
            Friends = [.. Friends.Where(each => each.UserID != player || partFriends.Contains(each)).Union(part.Friends)],
        };
    }

    public override string ToString() => JsonText.Strict.Write(this);

    private FriendList Part(string? player, bool isAbout) => new()
    {
        Requests = [.. Requests.Where(each => each.Concerns(player) == isAbout).Distinct()],
        Friends = [.. Friends.Where(each => (each.UserID == player) == isAbout).Distinct()],
    };

    internal sealed record Request(string SentFromUser = "", string SentToUser = "", long RequestDateTime = 0)
    {
        public bool Concerns(string? player) => SentFromUser == player || SentToUser == player;
    }

    internal sealed record Friend(string UserID = "", string FriendshipUniqueID = "");
}
