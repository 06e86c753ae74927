using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>A message of a team's chat. It is identified by its sender and its time.</summary>
public sealed partial class MessageTypesClass
{
    public string TeamID { get; set; } = "";
    public string UserID { get; set; } = "";
    public string Username { get; set; } = "";
    /// <summary>The time of the message, in seconds since 1970.</summary>
    public long Messagetime { get; set; }
    public MessageType Messagetype { get; set; } = MessageType.ChatType;
    public string Message { get; set; } = "";

    /// <summary>The name of the message's field in the sender's document.</summary>
    internal string Key => SenderDocument.Key(Messagetime);

    internal string Value => $"{Messagetype}:{Message}";

    public MessageTypesClass()
    {
    }

    /// <summary>For most notices, the text is made from the sender's name, and <paramref name="text"/> is ignored.</summary>
    public MessageTypesClass(string teamID, string userID, string username, long time, MessageType kind, string? text)
    {
        TeamID = teamID;
        UserID = userID;
        Username = username;
        Messagetime = time;
        Messagetype = kind;
        Message = kind switch
        {
            MessageType.StartNewTeamType => $"{username} has started a new Team",
            MessageType.JoinedTeamType => $"{username} joined the Team",
            MessageType.Typing => $"{username} is Typing",
            MessageType.LeaveType => $"{username} has left the Team",
            MessageType.RequestToJoinTeamType => $"{username} wants to join the Team",
            MessageType.ModifyTeamType => $"{username} has modify the Team",
            _ => text ?? "",
        };
    }

    /// <summary>Reads a message in its full form, from a document of its own.</summary>
    public MessageTypesClass(Document full)
    {
        TeamID = full.Text(nameof(TeamID));
        UserID = full.Text(nameof(UserID));
        Username = full.Text(nameof(Username));
        Messagetime = full.Long(nameof(Messagetime));
        Message = full.Text(nameof(Message));
        Messagetype = GetMessageTypeFromString(full.Text(nameof(Messagetype)));
    }

    /// <summary>Parses a type. Unknown names mean a plain message.</summary>
    public static MessageType GetMessageTypeFromString(string? name) =>
        name is not null && Enum.IsDefined(typeof(MessageType), name) ? Enum.Parse<MessageType>(name) : MessageType.ChatType;

    public override bool Equals(object? obj) =>
        obj is MessageTypesClass other && (other.UserID, other.Messagetime, other.Value) == (UserID, Messagetime, Value);

    public override int GetHashCode() => HashCode.Combine(UserID, Messagetime);

    public override string ToString() =>
        $"TeamID:{TeamID} , UserID:{UserID} , Username:{Username} , Messagetime:{Messagetime} , Messagetype:{Messagetype} , "
        + $"message:{Message}";

    /// <summary>Parses a stored value. Null if it is no message.</summary>
    internal static MessageTypesClass? Read(string teamID, LBUserDetail sender, long time, string value)
    {
        if (value.Split(':', 2) is not [var name, var text]) return null;
        var kind = GetMessageTypeFromString(name);
        return new(teamID, sender.ID, sender.DisplayName, time, kind, Clean(kind, text));
    }

    /// <summary>
    /// Cleans a text. Requests and gifts may be longer than what players write, because their text lists everybody who has answered.
    /// </summary>
    internal static string Clean(MessageType kind, string text) =>
        PlayerText.Clean(text, kind == MessageType.ChatType ? PlayerText.MaxMessageLength : SenderDocument.MaxValueLength);

    internal static MessageType? KindOf(string value) => value.Split(':', 2) is [var name, _] ? GetMessageTypeFromString(name) : null;
}
