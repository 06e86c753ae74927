using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Posts notices about the members of a team. Each notice is stored in the document of the player whom it is about, in the same
/// transaction as the change that it reports. Only a request to join is posted on its own.
/// </summary>
public sealed class MessageSendHalper(SocialData social)
{
    public Task<bool> SendJoinRequest(LBUserDetail msgUser, TeamDetail team)
    {
        social.WrittenChats.Remember(team.TeamID);
        return social.Team_Chat_Operations.PostMessage(Notice(MessageType.RequestToJoinTeamType, msgUser, team.TeamID));
    }

    internal Task SendDemoteMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.DemoteType, msgUser, teamId);

    /// <summary>Posts the notice one second later, so that it follows the demotion of the previous co-leader.</summary>
    internal Task SendPromoteMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.PromoteType, msgUser, teamId, later: 1);

    internal Task SendCreateTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.StartNewTeamType, msgUser, teamId);

    internal Task SendJoinedMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.JoinedTeamType, msgUser, teamId, clears: MessageType.RequestToJoinTeamType);

    internal Task SendLeftTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.LeaveType, msgUser, teamId, clears: MessageType.RequestingHeartType);

    private MessageTypesClass Notice(MessageType kind, LBUserDetail user, string teamId, int later = 0) => new()
    {
        TeamID = teamId,
        UserID = user.ID,
        Username = user.DisplayName,
        Messagetime = social.Now + later,
        Messagetype = kind,
        Message = user.DisplayName + kind switch
        {
            MessageType.StartNewTeamType => " has started a new Team",
            MessageType.JoinedTeamType => " has joined the Team",
            MessageType.LeaveType => " has left this Team",
            MessageType.RequestToJoinTeamType => " wants to join the Team",
            MessageType.DemoteType => " has been demoted by the Leader",
            _ => " has been promoted by the Leader",
        },
    };

    private async Task Send(
        Transaction change, MessageType kind, LBUserDetail user, string teamId, MessageType? clears = null, int later = 0) =>
        Team_Chat_Operations.Post(
            change, Notice(kind, user, teamId, later), await change.Read(DocumentPaths.GetChatUserDoc(teamId, user.ID)), clears);
}
