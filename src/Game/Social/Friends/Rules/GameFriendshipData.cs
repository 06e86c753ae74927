using System.Text;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Friends;

/// <summary>Two friends and their private chat.</summary>
public sealed class GameFriendshipData
{
    private const string DocumentGameFriendShipData = "UserGameFriendShipData";

    /// <summary>The maximum size of a friendship's document, a little less than the 256 KB that a server accepts.</summary>
    private const int MaxBytes = 240 << 10;

    public string friendshipUniqueID { get; init; } = "";

    /// <summary>The ids of the two friends: first the player who asked, then the one who accepted.</summary>
    public List<string> friendIds { get; init; } = [];

    public long friendshipStartDateTime { get; init; }

    /// <summary>The messages of the chat, the oldest first.</summary>
    public List<GlobalChatData> gameFriendChatDatas { get; init; } = [];

    /// <summary>For each of the two, the time of the last message that they have seen, or 0 for none.</summary>
    public List<long> lastSeenMessageTime { get; init; } = [];

    /// <summary>Reads a friendship. Returns null if the document can't be read, or doesn't belong to these two players.</summary>
    public static GameFriendshipData? In(Document? document, string player, string friend)
    {
        var read = JsonForms.Stored.Read<GameFriendshipData>(document?.Text(DocumentGameFriendShipData));
        if (read is not { friendIds.Count: 2 }) return null;
        if (!read.friendIds.Contains(player) || !read.friendIds.Contains(friend)) return null;
        read.gameFriendChatDatas.RemoveAll(message => !IsValid(message, read.friendIds));
        while (read.lastSeenMessageTime.Count < 2) read.lastSeenMessageTime.Add(0);
        return read;
    }

    /// <summary>Returns all messages that the player hasn't seen, including those that the chat doesn't show.</summary>
    public IEnumerable<GlobalChatData> Unseen(string userId) => gameFriendChatDatas.TakeLast(GetNewMessagesCount(userId));

    public int GetNewMessagesCount(string userId)
    {
        var lastSeen = lastSeenMessageTime.ElementAtOrDefault(friendIds.IndexOf(userId));
        if (lastSeen == 0) return gameFriendChatDatas.Count;
        var lastSeenIndex = gameFriendChatDatas.FindLastIndex(message => message.chatTime == lastSeen);
        // If the last seen message is missing, the new ones can't be told from the others, so none are counted.
        return lastSeenIndex < 0 ? 0 : gameFriendChatDatas.Count - 1 - lastSeenIndex;
    }

    /// <summary>Stores the time of the last message that a player has seen.</summary>
    public void OnSetLastSeenMessage(string userId, long time)
    {
        var index = friendIds.IndexOf(userId);
        if (index >= 0 && index < lastSeenMessageTime.Count && gameFriendChatDatas.Exists(message => message.chatTime == time))
            lastSeenMessageTime[index] = time;
    }

    /// <summary>Marks all messages as seen by a player.</summary>
    public void OnGameFriendsShipDataChatVisited(string userId)
    {
        if (gameFriendChatDatas is [.., var last]) OnSetLastSeenMessage(userId, last.chatTime);
    }

    /// <summary>
    /// Adds a message. Each message gets a second of its own, because that second marks how far a player has read. If the document is full,
    /// the oldest messages are deleted.
    /// </summary>
    public void Append(GlobalChatData message)
    {
        var firstFreeSecond = gameFriendChatDatas.Select(old => old.chatTime + 1).DefaultIfEmpty().Max();
        var time = Math.Max(message.chatTime, firstFreeSecond);
        gameFriendChatDatas.Add(message with { chatTime = time });
        OnSetLastSeenMessage(message.chatUserID, time);
        while (gameFriendChatDatas.Count > 1 && IsTooLarge())
        {
            var oldestTenth = gameFriendChatDatas.Take(1 + gameFriendChatDatas.Count / 10).ToList();
            foreach (var old in oldestTenth) DeleteFriendChatData(old);
        }
    }

    /// <summary>Deletes a message. A player who had read up to it counts as having read up to the message before it.</summary>
    public void DeleteFriendChatData(GlobalChatData message)
    {
        var index = gameFriendChatDatas.IndexOf(message);
        if (index < 0) return;
        gameFriendChatDatas.RemoveAt(index);
        // A stored document may have several messages of the same second. Then lastSeenMessageTime stays valid.
        if (gameFriendChatDatas.Exists(other => other.chatTime == message.chatTime)) return;

        var timeBefore = gameFriendChatDatas.ElementAtOrDefault(index - 1)?.chatTime ?? 0;
        for (var i = 0; i < lastSeenMessageTime.Count; i++)
            if (lastSeenMessageTime[i] == message.chatTime) lastSeenMessageTime[i] = timeBefore;
    }

    public Fields ToFields() => new() { [DocumentGameFriendShipData] = JsonForms.Stored.Write(this) };

    private static bool IsValid(GlobalChatData? message, List<string> senders) =>
        message is { chatTime: > 0 and <= SenderDocument.LastSecond } && senders.Contains(message.chatUserID);

    private bool IsTooLarge() => Encoding.UTF8.GetByteCount(ToFields().ToJson().GetRawText()) > MaxBytes;
}
