namespace Dornapel.Server;

/// <summary>The rules of the chat of all players. Old messages are deleted by the players' games, not by the server.</summary>
internal static class GlobalChatClauses
{
    private const int MaxMessages = 200;

    /// <summary>The number of messages that count for each sender. If all counted, a single sender could push out all others.</summary>
    private const int MaxOfOneSender = 10;

    private static readonly TimeSpan MaxAge = TimeSpan.FromDays(1);

    public static bool IsDeletedOrInOwnName(Message message) =>
        message.New is null || ChatLine.In(message.New)?.ChatUserID == message.Chat.Me;

    public static bool IsRequestWithOwnHelp(Message message) =>
        ChatLine.In(message.Old) is { } asked && ChatLine.In(message.New)?.IsWithHelpOfCaller(message.Chat, asked) == true;

    public static bool IsOld(Message message) => message.Time < Access.UnixTimeOf(message.Chat.Transaction.Now - MaxAge);

    /// <summary>Whether the chat stays full, counting only documents that the transaction has read or written.</summary>
    public static bool LeavesChatFull(Message message) => Kept(message.Chat).Sum(sender => sender.Count) >= MaxMessages;

    /// <summary>Whether the sender has ten newer messages. When the chat is full, such surplus messages are deleted first.</summary>
    public static bool IsBeyondSendersShare(Message message)
    {
        var oldestOfShare = message.Chat.Once(chat => Newest(chat.New.Keys, chat).ElementAtOrDefault(MaxOfOneSender - 1));
        return oldestOfShare >= message.Time;
    }

    /// <summary>Whether the chat is full of newer messages, so that this one is not needed.</summary>
    public static bool IsPushedOutByNewer(Message message)
    {
        var oldestOfFullChat = message.Chat.Transaction.Once(nameof(IsPushedOutByNewer), () =>
            Kept(message.Chat).SelectMany(sender => sender.Take(MaxOfOneSender)).OrderDescending().ElementAtOrDefault(MaxMessages - 1));
        return message.Time <= oldestOfFullChat;
    }

    /// <summary>The times of the messages that remain after the write: a list for each sender, the latest first.</summary>
    private static List<List<long>> Kept(Access chat) => chat.Transaction.Once(nameof(Kept), () =>
        chat.Transaction.Shown(chat.Collection).Select(sender => Newest(sender.Keys, chat).ToList()).ToList());

    /// <summary>Returns the times of the messages, the latest first, without those from the future, which would stay the newest.</summary>
    private static IEnumerable<long> Newest(IEnumerable<string> keys, Access chat) =>
        keys.Select(Access.TimeOf).Where(time => time <= Access.UnixTimeOf(chat.Transaction.Now)).OrderDescending();
}
