using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// The notices of a team's life. Each lies in the document of the player whom it is about. Those of founding, joining and leaving
/// are a part of the write that does it.
/// </summary>
public sealed class MessageSendHalper(SocialData social)
{
    public Task<bool> SendJoinRequest(LBUserDetail msgUser, TeamDetail team) =>
        Send(MessageType.RequestToJoinTeamType, msgUser, team.TeamID);

    public Task<bool> SendDemoteMessage(LBUserDetail msgUser, string teamId) => Send(MessageType.DemoteType, msgUser, teamId);

    public Task<bool> SendPromoteMessage(LBUserDetail msgUser, string teamId) => Send(MessageType.PromoteType, msgUser, teamId);

    internal Task SendCreateTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.StartNewTeamType, msgUser, teamId, clears: null);

    internal Task SendJoinedMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.JoinedTeamType, msgUser, teamId, clears: MessageType.RequestToJoinTeamType);

    internal Task SendLeftTeamMessage(Transaction change, LBUserDetail msgUser, string teamId) =>
        Send(change, MessageType.LeaveType, msgUser, teamId, clears: MessageType.RequestingHeartType);

    internal MessageTypesClass Notice(MessageType kind, LBUserDetail user, string teamId) => new()
    {
        TeamID = teamId,
        UserID = user.ID,
        Username = user.DisplayName,
        Messagetime = social.Now,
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

    private Task<bool> Send(MessageType kind, LBUserDetail user, string teamId) =>
        social.Team_Chat_Operations.PostMessage(Notice(kind, user, teamId));

    private async Task Send(Transaction change, MessageType kind, LBUserDetail user, string teamId, MessageType? clears) =>
        Team_Chat_Operations.Post(
            change, Notice(kind, user, teamId), await change.Read(DocumentPaths.GetChatUserDoc(teamId, user.ID)), clears);
}
