using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>A message of the global chat or of a private one.</summary>
internal sealed record ChatLine(string ChatUserID = "", long ChatTime = 0, int ChatMessageType = 0, string ChatMessage = "")
{
    public const int MaxLength = 2000;

    public static ChatLine? In(string? text) => JsonText.Strict.Read<ChatLine>(text);

    /// <summary>Whether this is a request for lives. Its text also lists the players who have helped.</summary>
    public bool IsRequestForLife => ChatMessageType == 3;

    /// <summary>Whether this is the other message, a request for lives, with one more help by the caller.</summary>
    public bool IsHelped(Access chat, ChatLine other) => IsRequestForLife && this with { ChatMessage = other.ChatMessage } == other
        && HelpText.IsWithHelpOf(chat.Me, other.ChatMessage, ChatMessage, chat.DaysSince(ChatTime));
}
