using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Data;

/// <summary>One message of the global chat or of a private one, as it is stored.</summary>
/// <param name="chatTime">Seconds since 1970.</param>
/// <param name="chatMessageType">The number of a <see cref="MessageType"/>.</param>
public sealed record GlobalChatData(string chatUserID = "", long chatTime = 0, int chatMessageType = 0, string chatMessage = "")
{
    /// <summary>Null for a text that is no message.</summary>
    public static GlobalChatData? Read(string json) =>
        JsonForms.Plain.Read<GlobalChatData>(json) is { } read && Enum.IsDefined((MessageType)read.chatMessageType)
            ? read with { chatMessage = MessageTypesClass.Clean((MessageType)read.chatMessageType, read.chatMessage) } : null;

    /// <summary>The same message, whatever its text has become.</summary>
    public bool IsSenderEqual(GlobalChatData other) => this with { chatMessage = other.chatMessage } == other;

    public bool IsHelpFor(string userId) => chatMessageType == (int)MessageType.HelpType && chatMessage == userId;

    /// <summary>As a chat's list takes it. Null for the notices of a team, which nobody can post here.</summary>
    public MessageTypesClass? ToShown() => (MessageType)chatMessageType is var kind
        && kind is MessageType.ChatType or MessageType.RequestingHeartType or MessageType.EmojiType or MessageType.RequestInviteToJoinTeam
        ? new("", chatUserID, "", chatTime, kind, MessageTypesClass.Clean(kind, chatMessage)) : null;

    public string ToJson() => JsonForms.Plain.Write(this);
}
