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

    /// <summary>Whether both records are the same message, not only from the same sender. Their texts may differ.</summary>
    public bool IsSenderEqual(GlobalChatData other) => this with { chatMessage = other.chatMessage } == other;

    public bool IsHelpFor(string userId) => chatMessageType == (int)MessageType.HelpType && chatMessage == userId;

    /// <summary>Converts the message for a chat's list. Null for the notices of a team, which nobody can post here.</summary>
    public MessageTypesClass? ToShown()
    {
        var kind = (MessageType)chatMessageType;
        if (kind is not (MessageType.ChatType or MessageType.RequestingHeartType or MessageType.EmojiType
            or MessageType.RequestInviteToJoinTeam)) return null;
        return new(teamID: "", chatUserID, username: "", chatTime, kind, MessageTypesClass.Clean(kind, chatMessage));
    }

    public string ToJson() => JsonForms.Plain.Write(this);
}
