namespace Dornapel.Game.Social.Data;

/// <summary>A team's chat stores the name, the other chats the number.</summary>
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
