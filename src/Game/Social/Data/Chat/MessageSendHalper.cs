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

    /// <summary>Sets the notice's time one second ahead, so that it follows the demotion of the previous co-leader.</summary>
    internal Task SendPromoteMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.PromoteType, msgUser, teamId, secondsLater: 1);

    internal Task SendCreateTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.StartNewTeamType, msgUser, teamId);

    internal Task SendJoinedMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.JoinedTeamType, msgUser, teamId, clears: MessageType.RequestToJoinTeamType);

    internal Task SendLeftTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.LeaveType, msgUser, teamId, clears: MessageType.RequestingHeartType);

    private MessageTypesClass Notice(MessageType kind, LBUserDetail user, string teamId, int secondsLater = 0) => new()
    {
        TeamID = teamId,
        UserID = user.ID,
        Username = user.DisplayName,
        Messagetime = social.Now + secondsLater,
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

    /// <param name="clears">The type of the player's earlier messages that the notice replaces.</param>
    private async Task Send(
        Transaction change, MessageType kind, LBUserDetail user, string teamId, MessageType? clears = null, int secondsLater = 0)
    {
        var notice = Notice(kind, user, teamId, secondsLater);
        var sender = await change.Read(DocumentPaths.GetChatUserDoc(teamId, user.ID));
        Team_Chat_Operations.Post(change, notice, sender, clears);
    }
}
