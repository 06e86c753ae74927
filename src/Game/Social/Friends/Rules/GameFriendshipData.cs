using System.Text;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Friends;

/// <summary>Two friends and their private chat.</summary>
public sealed class GameFriendshipData
{
    private const string DocumentGameFriendShipData = "UserGameFriendShipData";

    /// <summary>A server keeps 256 KB of a friendship.</summary>
    private const int MostBytes = 240 << 10;

    public string friendshipUniqueID { get; init; } = "";

    /// <summary>Who has asked, then who has accepted.</summary>
    public List<string> friendIds { get; init; } = [];

    public long friendshipStartDateTime { get; init; }

    /// <summary>The oldest first.</summary>
    public List<GlobalChatData> gameFriendChatDatas { get; init; } = [];

    /// <summary>For each of the two, the time of the last message that he has seen; 0: none.</summary>
    public List<long> lastSeenMessageTime { get; init; } = [];

    /// <summary>Null where there is none that can be read, or it is not that of these two.</summary>
    public static GameFriendshipData? In(Document? document, string one, string other)
    {
        if (JsonForms.Stored.Read<GameFriendshipData>(document?.Text(DocumentGameFriendShipData)) is not { friendIds.Count: 2 } read
            || !read.friendIds.Contains(one) || !read.friendIds.Contains(other)) return null;
        read.gameFriendChatDatas.RemoveAll(message =>
            message is not { chatTime: > 0 and <= SenderDocument.LastSecond } || !read.friendIds.Contains(message.chatUserID));
        while (read.lastSeenMessageTime.Count < 2) read.lastSeenMessageTime.Add(0);
        return read;
    }

    /// <summary>All that he has not seen, also what no chat shows.</summary>
    public IEnumerable<GlobalChatData> Unseen(string userId) => gameFriendChatDatas.TakeLast(GetNewMessagesCount(userId));

    public int GetNewMessagesCount(string userId)
    {
        var seen = lastSeenMessageTime.ElementAtOrDefault(friendIds.IndexOf(userId));
        if (seen == 0) return gameFriendChatDatas.Count;
        var place = gameFriendChatDatas.FindLastIndex(message => message.chatTime == seen);
        return place < 0 ? 0 : gameFriendChatDatas.Count - 1 - place;
    }

    public void OnSetLastSeenMessage(string userId, long time)
    {
        var place = friendIds.IndexOf(userId);
        if (place >= 0 && place < lastSeenMessageTime.Count && gameFriendChatDatas.Exists(message => message.chatTime == time))
            lastSeenMessageTime[place] = time;
    }

    public void OnGameFriendsShipDataChatVisited(string userId)
    {
        if (gameFriendChatDatas is [.., var last]) OnSetLastSeenMessage(userId, last.chatTime);
    }

    /// <summary>It gets a second of its own, since that says how far each has read. In a full document the oldest make room.</summary>
    public void Append(GlobalChatData message)
    {
        var time = Math.Max(message.chatTime, gameFriendChatDatas.Select(said => said.chatTime + 1).DefaultIfEmpty().Max());
        gameFriendChatDatas.Add(message with { chatTime = time });
        OnSetLastSeenMessage(message.chatUserID, time);
        while (gameFriendChatDatas.Count > 1 && Encoding.UTF8.GetByteCount(ToFields().ToJson().GetRawText()) > MostBytes)
            foreach (var old in gameFriendChatDatas.Take(1 + gameFriendChatDatas.Count / 10).ToList()) DeleteFriendChatData(old);
    }

    /// <summary>Who had read up to it has read up to the one before.</summary>
    public void DeleteFriendChatData(GlobalChatData message)
    {
        var place = gameFriendChatDatas.IndexOf(message);
        if (place < 0) return;
        gameFriendChatDatas.RemoveAt(place);
        if (gameFriendChatDatas.Exists(other => other.chatTime == message.chatTime)) return;
        for (var i = 0; i < lastSeenMessageTime.Count; i++)
            if (lastSeenMessageTime[i] == message.chatTime)
                lastSeenMessageTime[i] = gameFriendChatDatas.ElementAtOrDefault(place - 1)?.chatTime ?? 0;
    }

    public Fields ToFields() => new() { [DocumentGameFriendShipData] = JsonForms.Stored.Write(this) };
}
