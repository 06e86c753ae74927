using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>The rules of friend lists, and of the private chats between two friends.</summary>
internal static class FriendClauses
{
    private const int MaxJsonLength = 6 * Access.MaxNameLength;

    public static bool IsForPlayerOrWasThere(Access access) => CommonClauses.IsForPlayer(access) || access.Before is not null;

    public static bool HasValidLists(Access access) => FriendList.In(access.After) is not null && ListBefore(access) is not null;

    public static bool KeepsWhatConcernsOthers(Access access) =>
        FriendList.In(access.After)!.Without(access.Me).ToString() == ListBefore(access)!.Without(access.Me).ToString();

    /// <summary>The list may have the caller once as a friend, and in two requests, because both players may have sent one.</summary>
    public static bool HasFewEntriesOfCaller(Access access)
    {
        var entries = FriendList.In(access.After)!.About(access.Me);
        return entries is { Friends.Count: <= 1, Requests.Count: <= 2 } && entries.ToString().Length < MaxJsonLength;
    }

    public static bool AddsOnlyRequestsOfCaller(Access access)
    {
        var added = FriendList.In(access.After)!.About(access.Me).Requests.Except(ListBefore(access)!.Requests);
        var listOwner = access.Id;
        return added.All(request => request.SentToUser == listOwner);
    }

    public static bool BecomesFriendOnlyWhenAsked(Access access)
    {
        var added = FriendList.In(access.After)!.About(access.Me).Friends.Except(ListBefore(access)!.Friends);
        return !added.Any() || ListBefore(access)!.HasSentRequestTo(access.Me);
    }

    public static bool WasOfCaller(Access access) => ChatBefore(access)?.Includes(access.Me) == true;

    public static bool WasOfCallerOrNotThere(Access access) => access.Before is null || WasOfCaller(access);

    public static bool IsOfCaller(Access access) => ChatAfter(access)?.Includes(access.Me) == true;

    public static bool KeepsBothFriends(Access access) => ChatAfter(access)?.FriendIds.SequenceEqual(ChatBefore(access)!.FriendIds) == true;

    /// <summary>A game deletes the oldest messages to make room. That would not help if anything else filled the chat.</summary>
    public static bool IsShortWithoutMessages(Access access) => ChatAfter(access) is not { } after
        || JsonText.Strict.Write(after with { GameFriendChatDatas = [] }).Length < MaxJsonLength;

    public static bool AddsOnlyShortMessages(Access access) =>
        NewLines(access).TrueForAll(line => line.ChatMessage.Length <= ChatLine.MaxLength);

    /// <summary>No two messages have the same time, so a new one may be dated one second after the latest.</summary>
    public static bool AddsOnlyMessagesFromNow(Access access)
    {
        var last = LinesBefore(access).Select(line => line.ChatTime).DefaultIfEmpty().Max();
        return NewLines(access).TrueForAll(line =>
            line.ChatUserID != access.Me || access.IsAboutNow(line.ChatTime) || line.ChatTime == last + 1);
    }

    /// <summary>
    /// Callers can't write in their friend's name. They can only add their help to the friend's request, and must give a life.
    /// </summary>
    public static bool AddsOnlyOwnMessagesAndOneHelp(Access access)
    {
        var linesOfFriend = NewLines(access).FindAll(line => line.ChatUserID != access.Me);
        if (linesOfFriend.Count == 0) return true;
        if (linesOfFriend.Count > 1) return false;
        var helped = linesOfFriend[0];
        return LinesBefore(access).Exists(asked => helped.IsWithHelpOfCaller(access, asked))
            && PlayerClauses.GivesLifeFor(helped, chat: access, asker: helped.ChatUserID);
    }

    /// <summary>
    /// The other player's friend list must name the caller and this chat. The caller can add this entry only if the other player has sent a
    /// request. The request must then be gone, or it would allow any number of chats.
    /// </summary>
    public static bool IsListedByOtherFriend(Access access)
    {
        var other = ChatAfter(access)!.FriendIds.Find(id => id != access.Me && DocumentPath.IsName(id));
        if (other is null) return false;
        var otherList = FriendList.In(access.Transaction.After($"{Collections.Friends}/{other}"));
        return otherList is not null && !otherList.HasSentRequestTo(access.Me)
            && otherList.Friends.Contains(new(UserID: access.Me!, FriendshipUniqueID: access.Id!));
    }

    // Cached, because a full chat takes a while to read.
    private static Friendship? ChatBefore(Access access) => access.Once(access => Friendship.In(access.Before));

    private static Friendship? ChatAfter(Access access) => access.Once(access => Friendship.In(access.After));

    private static List<ChatLine> LinesBefore(Access access) => ChatBefore(access)?.GameFriendChatDatas ?? [];

    /// <summary>The messages that the write adds, including a message that was there before and now appears once more.</summary>
    private static List<ChatLine> NewLines(Access access) => access.Once(access =>
    {
        var before = LinesBefore(access).CountBy(line => line).ToDictionary();
        return (ChatAfter(access)?.GameFriendChatDatas ?? []).CountBy(line => line)
            .Where(counted => counted.Value > before.GetValueOrDefault(counted.Key)).Select(counted => counted.Key).ToList();
    });

    private static FriendList? ListBefore(Access access) =>
        access.Before?.Has(FriendList.Field) == true ? FriendList.In(access.Before) : new();
}
