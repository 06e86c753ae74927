namespace Dornapel.Game.Social.Data;

/// <summary>The types of chat messages. A team's chat stores the name, and the other chats store the number.</summary>
public enum MessageType
{
    StartNewTeamType,
    JoinedTeamType,
    ChatType,
    RequestingHeartType,
    EmojiType,
    HelpType,
    Typing,
    LeaveType,
    RequestToJoinTeamType,
    ModifyTeamType,

    /// <summary>The gift that comes with a season pass.</summary>
    RiveZuraType,

    DemoteType,
    PromoteType,
    RequestInviteToJoinTeam,
}
