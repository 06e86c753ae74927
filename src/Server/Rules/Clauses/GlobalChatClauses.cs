namespace Dornapel.Server;

/// <summary>The chat of all players. Nobody tidies it up but they themselves.</summary>
internal static class GlobalChatClauses
{
    private const int MostMessages = 200;

    private static readonly TimeSpan Life = TimeSpan.FromDays(1);

    public static bool IsTakenBackOrInOwnName(Message one) => one.New is null || ChatLine.In(one.New)?.ChatUserID == one.Chat.Me;

    public static bool WasRequestForLives(Message one) => ChatLine.In(one.Old)?.IsRequestForLife == true;

    public static bool ChangesOnlyItsText(Message one) => ChatLine.In(one.New)?.IsSameMessage(ChatLine.In(one.Old)!) == true;

    public static bool IsOld(Message one) => one.Second < SecondsAt(one.Chat.Inquiry.Now - Life);

    /// <summary>The write shows that the chat keeps enough messages which are no older.</summary>
    public static bool IsSurplus(Message one) => one.Second <= one.Chat.Once(OldestKept);

    // Messages from the future don't count, or they would push out all others for ever.
    private static long OldestKept(Case chat) => chat.Inquiry.Shown(chat.Collection).SelectMany(sender => sender.Keys).Where(Case.IsTime)
        .Select(long.Parse).Where(second => second <= SecondsAt(chat.Inquiry.Now.AddMinutes(10)))
        .OrderDescending().ElementAtOrDefault(MostMessages - 1);

    private static double SecondsAt(DateTime moment) => (moment - DateTime.UnixEpoch).TotalSeconds;
}
