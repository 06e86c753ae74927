using Dornapel.Platform.Storage;

namespace Dornapel.Server;

/// <summary>A message of the global chat or of a private one.</summary>
internal sealed record ChatLine(string ChatUserID = "", long ChatTime = 0, int ChatMessageType = 0, string ChatMessage = "")
{
    public const int Longest = 2000;

    /// <summary>Those who help write themselves into its text.</summary>
    internal bool IsRequestForLife => ChatMessageType == 3;

    public static ChatLine? In(string? text) => JsonText.Strict.Read<ChatLine>(text);

    /// <summary>What stays the same when a helper writes himself into it.</summary>
    internal ChatLine WithoutText => this with { ChatMessage = "" };

    public bool IsSameMessage(ChatLine other) => WithoutText == other.WithoutText;
}
