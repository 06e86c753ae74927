using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// Helps that stand as messages in a team's chat. A team in which one was seen is remembered, and its chat is read once more when
/// the player has left it, where the cloud lets him.
/// </summary>
public sealed class TeamChatHelps : ILifeSource
{
    public IEnumerable<ReceivedLife> Lives => helps.Where(help => help.Message == social.PlayerId).Select(LifeOf);

    public List<string> GetTeamIds => teamIds.All;

    private readonly SocialData social;
    private readonly StoredList teamIds;
    private readonly HashSet<MessageTypesClass> helps = [];
    private bool isOpenOnce;

    public TeamChatHelps(SocialData social)
    {
        (this.social, teamIds) = (social, new(social, TeamChatModuleCommonStringKeys.User_HeartRequestRoot));
        social.CurrentTeam_ChatManager.onMessage.Listen(news =>
        {
            if (news.Kind == ChangeKind.Removed) helps.Remove(news.Message);
            else AddMailintoInbox(news.Message);
        }, social.Life);
    }

    public void OnDeleteHeartHelpRequest(ReceivedLife life)
    {
        foreach (var help in helps.Where(help => LifeOf(help) == life)) social.Run(social.Team_Chat_Operations.DeleteMessage(help));
    }

    public void Refresh()
    {
        if (isOpenOnce || !social.IsInReach || social.PlayerId is null) return;
        isOpenOnce = true;
        social.Run(GetHeartrequestFromTeamChathistory());
    }

    private static ReceivedLife LifeOf(MessageTypesClass help) => new(help.Messagetime, help.UserID, help.Username);

    private async Task GetHeartrequestFromTeamChathistory()
    {
        foreach (var team in GetTeamIds.Where(DocumentPath.IsName))
            if (await social.Team_Chat_Operations.FetchChatHistory(team) is { } history && history.FindAll(AddMailintoInbox) is [])
                teamIds.Remove(team);
    }

    private bool AddMailintoInbox(MessageTypesClass message)
    {
        if (message.Messagetype != MessageType.HelpType || message.Message != social.PlayerId) return false;
        helps.Add(message);
        teamIds.Add(message.TeamID);
        return true;
    }
}
