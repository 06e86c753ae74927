using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// Lives that were sent as messages in a team's chat. The teams in which the player has asked for a life or got one are remembered.
/// After the player has left such a team, its chat is searched for lives that are not accepted yet.
/// </summary>
public sealed class TeamChatHelps : ILifeSource
{
    // The text of a message that gives a life is the id of the player who gets it.
    public IEnumerable<ReceivedLife> heartHelpsChats => MailList.Where(help => help.Message == social.PlayerId).Select(LifeOf);

    public List<string> GetTeamIds => HelpTeamIdList.All;

    private string OwnTeam => social.CurrentUser.User.TeamID;

    private readonly SocialData social;
    private readonly StoredList HelpTeamIdList;
    private readonly HashSet<MessageTypesClass> MailList = [];

    public TeamChatHelps(SocialData social)
    {
        this.social = social;
        HelpTeamIdList = new(social, TeamChatModuleCommonStringKeys.User_HeartRequestRoot);
        social.CurrentTeam_ChatManager.onMessage.Listen(change =>
        {
            var message = change.Message;
            if (change.Kind == ChangeKind.Removed) MailList.Remove(message);
            else if (message.Messagetype != MessageType.RequestingHeartType) AddMailintoInbox(message);
            else if (message.UserID == social.PlayerId) HelpTeamIdList.Add(message.TeamID);
        }, social.Life);
    }

    public void OnDeleteHeartHelpRequest(ReceivedLife life)
    {
        foreach (var help in MailList.Where(help => LifeOf(help) == life).ToList())
        {
            MailList.Remove(help);
            // Only members can write in a chat.
            if (help.TeamID == OwnTeam) social.Run(social.Team_Chat_Operations.DeleteMessage(help));
            else if (!MailList.Any(other => other.TeamID == help.TeamID)) HelpTeamIdList.Remove(help.TeamID);
        }
    }

    public void Refresh()
    {
        if (social.IsInReach && social.CurrentUser.IsCurrentUserLoaded) social.Run(GetHeartrequestFromTeamChathistory());
    }

    private static ReceivedLife LifeOf(MessageTypesClass help) => new(help.Messagetime, help.UserID, help.Username);

    private async Task GetHeartrequestFromTeamChathistory()
    {
        foreach (var team in GetTeamIds.Where(team => DocumentPath.IsName(team) && team != OwnTeam))
        {
            if (await social.Team_Chat_Operations.FetchChatHistory(team) is not { } history)
            {
                social.Game.Log.Debug($"No ChatHistory Found from this teamID::: {team}");
                continue;
            }
            var helps = history.FindAll(IsForPlayer);
            foreach (var help in helps) AddMailintoInbox(help);
            if (helps is []) HelpTeamIdList.Remove(team);
        }
    }

    private bool IsForPlayer(MessageTypesClass message) =>
        message.Messagetype == MessageType.HelpType && message.Message == social.PlayerId;

    /// <summary>Adds a message to the inbox if it gives the player a life.</summary>
    private void AddMailintoInbox(MessageTypesClass message)
    {
        if (!IsForPlayer(message)) return;
        MailList.Add(message);
        HelpTeamIdList.Add(message.TeamID);
    }
}
