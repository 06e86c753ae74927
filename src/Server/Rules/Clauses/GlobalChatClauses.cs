namespace Dornapel.Server;

/// <summary>The chat of all players. Nobody tidies it up but they themselves.</summary>
internal static class GlobalChatClauses
{
    private const int MostMessages = 200;

    /// <summary>So many of one sender count, or one alone could push out all others.</summary>
    private const int MostOfOneSender = 10;

    private static readonly TimeSpan Life = TimeSpan.FromDays(1);

    public static bool IsTakenBackOrInOwnName(Message one) =>
        one.New is null || ChatLine.In(one.New)?.ChatUserID == one.Chat.Me;

    public static bool IsRequestWithOwnHelp(Message one) =>
        ChatLine.In(one.Old) is { } asked && ChatLine.In(one.New)?.IsHelped(one.Chat, asked) == true;

    public static bool IsOld(Message one) => one.Second < Case.SecondsAt(one.Chat.Inquiry.Now - Life);

    /// <summary>The write shows that the chat is still full.</summary>
    public static bool LeavesEnough(Message one) => Kept(one.Chat).Sum(sender => sender.Count) >= MostMessages;

    /// <summary>Who says much makes room before all others.</summary>
    public static bool IsBeyondSendersShare(Message one) =>
        one.Chat.Once(sender => Newest(sender.New.Keys, sender).ElementAtOrDefault(MostOfOneSender - 1)) >= one.Second;

    public static bool IsOlderThanEnough(Message one) => one.Second <= one.Chat.Inquiry.Once(nameof(IsOlderThanEnough), () =>
        Kept(one.Chat).SelectMany(sender => sender.Take(MostOfOneSender)).OrderDescending().ElementAtOrDefault(MostMessages - 1));

    /// <summary>For each sender that the write shows, the seconds of his messages after it.</summary>
    private static List<List<long>> Kept(Case chat) => chat.Inquiry.Once(nameof(Kept), () =>
        chat.Inquiry.Shown(chat.Collection).Select(sender => Newest(sender.Keys, chat).ToList()).ToList());

    /// <summary>Without those from the future: they would stay the newest.</summary>
    private static IEnumerable<long> Newest(IEnumerable<string> keys, Case chat) =>
        keys.Select(Case.SecondOf).Where(second => second <= Case.SecondsAt(chat.Inquiry.Now)).OrderDescending();
}
