using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Data;

/// <summary>A message of the global chat or of a private chat, in its stored form.</summary>
/// <param name="chatTime">The time of the message, in seconds since 1970.</param>
/// <param name="chatMessageType">The number of a <see cref="MessageType"/>.</param>
public sealed record GlobalChatData(string chatUserID = "", long chatTime = 0, int chatMessageType = 0, string chatMessage = "")
{
    /// <summary>Parses a message. Null for an invalid text.</summary>
    public static GlobalChatData? Read(string json)
    {
        if (JsonForms.Plain.Read<GlobalChatData>(json) is not { } message) return null;
        var kind = (MessageType)message.chatMessageType;
        return Enum.IsDefined(kind) ? message with { chatMessage = MessageTypesClass.Clean(kind, message.chatMessage) } : null;
    }

    /// <summary>Whether both records have the same sender, time and type. Their texts may differ.</summary>
    public bool IsSenderEqual(GlobalChatData other) => this with { chatMessage = other.chatMessage } == other;

    /// <summary>Whether the message gives a life to this player. The text of such a message is the receiver's ID.</summary>
    public bool IsHelpFor(string userId) => chatMessageType == (int)MessageType.HelpType && chatMessage == userId;

    /// <summary>
    /// Converts the message for the list of a chat. Null for types that these chats don't show, such as a team's notices.
    /// </summary>
    public MessageTypesClass? ToShown()
    {
        var kind = (MessageType)chatMessageType;
        if (kind is not (MessageType.ChatType or MessageType.RequestingHeartType or MessageType.EmojiType
            or MessageType.RequestInviteToJoinTeam)) return null;
        return new(teamID: "", chatUserID, username: "", chatTime, kind, MessageTypesClass.Clean(kind, chatMessage));
    }

    public string ToJson() => JsonForms.Plain.Write(this);
}
