using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>Lists of friends, and the private chats that two of them have.</summary>
internal static class FriendClauses
{
    private const int LongestEntries = 6 * Case.LongestName;

    public static bool IsForPlayerOrWasThere(Case it) => CommonClauses.IsForPlayer(it) || it.Before is not null;

    public static bool IsReadable(Case it) => FriendList.In(it.After) is not null && ListBefore(it) is not null;

    public static bool KeepsWhatConcernsOthers(Case it) =>
        FriendList.In(it.After)!.Without(it.Me).ToString() == ListBefore(it)!.Without(it.Me).ToString();

    /// <summary>The caller is there once, and the two may have asked each other.</summary>
    public static bool HasFewEntriesOfCaller(Case it) => FriendList.In(it.After)!.About(it.Me) is var mine
        && mine is { Friends.Count: <= 1, Requests.Count: <= 2 } && mine.ToString().Length < LongestEntries;

    public static bool AddsOnlyRequestsOfCaller(Case it) => FriendList.In(it.After)!.About(it.Me).Requests.Except(ListBefore(it)!.Requests)
        .All(request => request.SentToUser == it.Id);

    public static bool BecomesFriendOnlyWhenAsked(Case it) =>
        !FriendList.In(it.After)!.About(it.Me).Friends.Except(ListBefore(it)!.Friends).Any() || ListBefore(it)!.HasAsked(it.Me);

    public static bool WasOfCaller(Case it) => ChatBefore(it)?.Joins(it.Me) == true;

    public static bool WasOfCallerOrNotThere(Case it) => it.Before is null || WasOfCaller(it);

    public static bool IsOfCaller(Case it) => ChatAfter(it)?.Joins(it.Me) == true;

    public static bool KeepsTheTwo(Case it) => ChatAfter(it)?.FriendIds.SequenceEqual(ChatBefore(it)!.FriendIds) == true;

    /// <summary>A game takes the oldest lines away to make room, and could not if anything else filled the chat.</summary>
    public static bool IsFilledByLinesAlone(Case it) => ChatAfter(it) is not { } after
        || JsonText.Strict.Write(after with { GameFriendChatDatas = [] }).Length < LongestEntries;

    public static bool AddsOnlyShortLines(Case it) => NewLines(it).TrueForAll(line => line.ChatMessage.Length <= ChatLine.Longest);

    /// <summary>Each line has a second of its own, so one may have to come after another's.</summary>
    public static bool AddsOnlyLinesFromNow(Case it)
    {
        var last = LinesBefore(it).Select(line => line.ChatTime).DefaultIfEmpty().Max();
        return NewLines(it).TrueForAll(line => line.ChatUserID != it.Me || it.IsAboutNow(line.ChatTime) || line.ChatTime == last + 1);
    }

    /// <summary>Nobody puts words into the other's mouth. Who helps only adds himself to the other's request, and gives a life.</summary>
    public static bool AddsOnlyWordsAndOneHelpOfCaller(Case it) => NewLines(it).FindAll(line => line.ChatUserID != it.Me) switch
    {
        [] => true,
        [var helped] => LinesBefore(it).Exists(asked => helped.IsHelped(it, asked))
            && PlayerClauses.GivesLifeFor(it, it, helped.ChatUserID),
        _ => false,
    };

    /// <summary>
    /// The other's list names the caller and this chat, as it does only when he has asked. His request is used up, or it would be good
    /// for any number of chats.
    /// </summary>
    public static bool IsTheOneWithOther(Case it) =>
        ChatAfter(it)!.FriendIds.Find(other => other != it.Me && DocumentPath.IsName(other)) is { } other
        && FriendList.In(it.Inquiry.After($"{Collections.Friends}/{other}")) is { } his
        && !his.HasAsked(it.Me) && his.Friends.Contains(new(it.Me!, it.Id!));

    // A full chat takes a while to read.
    private static Friendship? ChatBefore(Case it) => it.Once(chat => Friendship.In(chat.Before));

    private static Friendship? ChatAfter(Case it) => it.Once(chat => Friendship.In(chat.After));

    private static List<ChatLine> LinesBefore(Case it) => ChatBefore(it)?.GameFriendChatDatas ?? [];

    /// <summary>Also one that was there and now stands there once more.</summary>
    private static List<ChatLine> NewLines(Case it) => it.Once(chat =>
    {
        var before = LinesBefore(chat).CountBy(line => line).ToDictionary();
        return (ChatAfter(chat)?.GameFriendChatDatas ?? []).CountBy(line => line)
            .Where(line => line.Value > before.GetValueOrDefault(line.Key)).Select(line => line.Key).ToList();
    });

    private static FriendList? ListBefore(Case it) => it.Before?.Has(FriendList.Field) == true ? FriendList.In(it.Before) : new();
}
