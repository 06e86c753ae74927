using System.Text.Json;

namespace Dornapel.Game.Social.Data;

/// <summary>One message of the global chat or of a private one, as it is stored.</summary>
/// <param name="chatTime">Seconds since 1970.</param>
/// <param name="chatMessageType">The number of a <see cref="MessageType"/>.</param>
public sealed record GlobalChatData(string chatUserID = "", long chatTime = 0, int chatMessageType = 0, string chatMessage = "")
{
    /// <summary>Null for a text that is no message.</summary>
    public static GlobalChatData? Read(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<GlobalChatData>(json) is { } read && Enum.IsDefined((MessageType)read.chatMessageType)
                ? read with { chatMessage = PlayerText.Clean(read.chatMessage, PlayerText.LongestMessage) } : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public string ToJson() => JsonSerializer.Serialize(this);
}
