namespace Dornapel.Game.Social.Data;

/// <summary>The types of chat messages. A team's chat stores the name, and the other chats store the number.</summary>
public enum MessageType
{
    StartNewTeamType,
    JoinedTeamType,
    ChatType,
    RequestingHeartType,
    EmojiType,

    /// <summary>A life that was given to a player. The text is that player's id.</summary>
    HelpType,

    Typing,
    LeaveType,
    RequestToJoinTeamType,
    ModifyTeamType,

    /// <summary>The gift that comes with a season pass.</summary>
    RiveZuraType,

    DemoteType,
    PromoteType,

    /// <summary>An invitation to a team. The text is the team's id.</summary>
    RequestInviteToJoinTeam,
}
