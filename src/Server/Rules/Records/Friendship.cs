/*
 * Reads a friendship from the JSON text in one field of a document, and gives null if its chat has
 * a null entry.
 */
using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>Two friends and their private chat.</summary>
internal sealed record Friendship
{
    public string FriendshipUniqueID { get; init; } = "";

    public List<string> FriendIds { get; init; } = [];

    public long FriendshipStartDateTime { get; init; }

    public List<ChatLine> GameFriendChatDatas { get; init; } = [];

    public List<long> LastSeenMessageTime { get; init; } = [];

    public static Friendship? In(Document? document)
    {
        var friendship = JsonText.Strict.Read<Friendship>(document?.Text("UserGameFriendShipData"));
        return friendship is null || friendship.GameFriendChatDatas.Contains(null!) ? null : friendship;
    }

    /// <summary>
    /// The count must be exactly two, so a list with a third id includes nobody, not even a player
    /// it names.
    /// </summary>
    public bool Includes(string? player) => FriendIds.Count == 2 && FriendIds.Contains(player!);
}
