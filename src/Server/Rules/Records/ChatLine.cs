using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>A message of the global chat or of a private one.</summary>
internal sealed record ChatLine(string ChatUserID = "", long ChatTime = 0, int ChatMessageType = 0, string ChatMessage = "")
{
    public const int MaxLength = 2000;

    public static ChatLine? In(string? text) => JsonText.Strict.Read<ChatLine>(text);

    /// <summary>Whether this is a request for lives. Its text also lists the players who have helped.</summary>
    public bool IsRequestForLife => ChatMessageType == 3;

    /// <summary>Whether this is the <paramref name="earlier"/> request for lives, with the caller's help added.</summary>
    public bool IsWithHelpOfCaller(Access chat, ChatLine earlier) =>
        IsRequestForLife && this with { ChatMessage = earlier.ChatMessage } == earlier
        && HelpText.IsWithHelpOf(chat.Me, earlier.ChatMessage, ChatMessage, chat.DaysSince(ChatTime));
}
