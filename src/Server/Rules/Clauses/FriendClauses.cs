using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>The rules of friend lists, and of the private chats between two friends.</summary>
internal static class FriendClauses
{
    private const int MaxEntriesLength = 6 * Case.MaxNameLength;

    public static bool IsForPlayerOrWasThere(Case it) => CommonClauses.IsForPlayer(it) || it.Before is not null;

    public static bool IsReadable(Case it) => FriendList.In(it.After) is not null && ListBefore(it) is not null;

    public static bool KeepsWhatConcernsOthers(Case it) =>
        FriendList.In(it.After)!.Without(it.Me).ToString() == ListBefore(it)!.Without(it.Me).ToString();

    /// <summary>The list may have the caller once as a friend, and in two requests, because both players may have sent one.</summary>
    public static bool HasFewEntriesOfCaller(Case it) => FriendList.In(it.After)!.About(it.Me) is var mine
        && mine is { Friends.Count: <= 1, Requests.Count: <= 2 } && mine.ToString().Length < MaxEntriesLength;

    public static bool AddsOnlyRequestsOfCaller(Case it) => FriendList.In(it.After)!.About(it.Me).Requests.Except(ListBefore(it)!.Requests)
        .All(request => request.SentToUser == it.Id);

    public static bool BecomesFriendOnlyWhenAsked(Case it) =>
        !FriendList.In(it.After)!.About(it.Me).Friends.Except(ListBefore(it)!.Friends).Any() || ListBefore(it)!.HasAsked(it.Me);

    public static bool WasOfCaller(Case it) => ChatBefore(it)?.Joins(it.Me) == true;

    public static bool WasOfCallerOrNotThere(Case it) => it.Before is null || WasOfCaller(it);

    public static bool IsOfCaller(Case it) => ChatAfter(it)?.Joins(it.Me) == true;

    public static bool KeepsTheTwo(Case it) => ChatAfter(it)?.FriendIds.SequenceEqual(ChatBefore(it)!.FriendIds) == true;

    /// <summary>A game deletes the oldest messages to make room. That would not help if anything else filled the chat.</summary>
    public static bool IsFilledByLinesAlone(Case it) => ChatAfter(it) is not { } after
        || JsonText.Strict.Write(after with { GameFriendChatDatas = [] }).Length < MaxEntriesLength;

    public static bool AddsOnlyShortLines(Case it) => NewLines(it).TrueForAll(line => line.ChatMessage.Length <= ChatLine.MaxLength);

    /// <summary>No two messages have the same second, so a message may take the second after the last one.</summary>
    public static bool AddsOnlyLinesFromNow(Case it)
    {
        var last = LinesBefore(it).Select(line => line.ChatTime).DefaultIfEmpty().Max();
        return NewLines(it).TrueForAll(line => line.ChatUserID != it.Me || it.IsAboutNow(line.ChatTime) || line.ChatTime == last + 1);
    }

    /// <summary>
    /// Callers can't write in their friend's name. They can only add their help to the friend's request, and must give a life.
    /// </summary>
    public static bool AddsOnlyWordsAndOneHelpOfCaller(Case it) => NewLines(it).FindAll(line => line.ChatUserID != it.Me) switch
    {
        [] => true,
        [var helped] => LinesBefore(it).Exists(asked => helped.IsHelped(it, asked))
            && PlayerClauses.GivesLifeFor(it, it, helped.ChatUserID),
        _ => false,
    };

    /// <summary>
    /// The friend list of the other player must name the caller and this chat, which it does only if the other player has sent the caller a
    /// request. The request must be gone, or it would be good for any number of chats.
    /// </summary>
    public static bool IsTheOneWithOther(Case it) =>
        ChatAfter(it)!.FriendIds.Find(other => other != it.Me && DocumentPath.IsName(other)) is { } other
        && FriendList.In(it.Transaction.After($"{Collections.Friends}/{other}")) is { } his
        && !his.HasAsked(it.Me) && his.Friends.Contains(new(it.Me!, it.Id!));

    // Cached, because a full chat takes a while to read.
    private static Friendship? ChatBefore(Case it) => it.Once(chat => Friendship.In(chat.Before));

    private static Friendship? ChatAfter(Case it) => it.Once(chat => Friendship.In(chat.After));

    private static List<ChatLine> LinesBefore(Case it) => ChatBefore(it)?.GameFriendChatDatas ?? [];

    /// <summary>The messages that the write adds, including a message that was there before and now appears once more.</summary>
    private static List<ChatLine> NewLines(Case it) => it.Once(chat =>
    {
        var before = LinesBefore(chat).CountBy(line => line).ToDictionary();
        return (ChatAfter(chat)?.GameFriendChatDatas ?? []).CountBy(line => line)
            .Where(line => line.Value > before.GetValueOrDefault(line.Key)).Select(line => line.Key).ToList();
    });

    private static FriendList? ListBefore(Case it) => it.Before?.Has(FriendList.Field) == true ? FriendList.In(it.Before) : new();
}
