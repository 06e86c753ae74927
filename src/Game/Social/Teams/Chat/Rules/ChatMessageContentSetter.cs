using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>Decides which messages of a chat get a row.</summary>
public sealed class ChatMessageContentSetter(SocialData social, bool isTeamChat)
{
    /// <summary>Raised when the team of an invitation has been fetched.</summary>
    public Signal TeamFetched { get; } = new(social.Game.Log);

    private readonly HashSet<(string Sender, long Time)> requestsSeenOpen = [];
    private readonly HashSet<string> fetchedTeams = [];

    public bool CanShowMessage(MessageTypesClass message) =>
        social.AllUsers.Users.GetValueOrDefault(message.UserID) is { } sender && message.Messagetype switch
        {
            MessageType.HelpType or MessageType.Typing => false,
            MessageType.ChatType or MessageType.EmojiType => social.Game.Globalvariables.IsChatEnabled,
            MessageType.RequestingHeartType => (!isTeamChat || sender.TeamID == social.CurrentUser.User.TeamID) && HasBeenSeenOpen(message),
            MessageType.RequestToJoinTeamType => isTeamChat && social.CurrentTeam is { I_Am_TeamLeader: true, Team.IsPrivate: true },
            MessageType.RiveZuraType => isTeamChat,
            MessageType.RequestInviteToJoinTeam => !isTeamChat && HasTeam(message.Message),
            _ => Enum.IsDefined(message.Messagetype),
        };

    // A request that becomes full while the player is looking keeps its row.
    private bool HasBeenSeenOpen(MessageTypesClass request)
    {
        var key = (request.UserID, request.Messagetime);
        var isOpen = !ChatHandler.GetHeartCountFromStringFormat(request.Message).IsFull;
        if (isOpen) requestsSeenOpen.Add(key);
        return requestsSeenOpen.Contains(key);
    }

    /// <summary>Whether the team of an invitation is loaded. If not, starts to fetch it.</summary>
    private bool HasTeam(string teamId)
    {
        if (social.AllTeams.GetTeamDetail(teamId) is not null) return true;
        if (!social.IsInReach) return false;
        var isFirstAttempt = fetchedTeams.Add(teamId);
        if (isFirstAttempt) social.TeamManager.FetchTeam(teamId).ThenWith(social.Life, social.Game.Log, _ => TeamFetched.Raise());
        return false;
    }
}
