using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams;

/// <summary>A page about any team, over the current screen. It follows the team's changes, and closes when the team is deleted.</summary>
/// <param name="isOwn">
/// Whether it is the player's own team. If the player changes to another team, the page shows that team. If they only leave, the form
/// for a new team replaces the page.
/// </param>
public sealed class AboutJoinTeamPopup(Community community, bool isOwn = false)
    : FullPage(community.Ui, "", Theme.Teal, TeamPageHead.Wall), IShows<TeamDetail>
{
    private const float HeadHeight = 400;

    /// <summary>The content of the page. Null until a team has been set.</summary>
    public TeamPopup? View { get; private set; }

    private TeamHead? head;

    public void SetData(TeamDetail shown)
    {
        head?.Remove();
        View?.Remove();
        head = Page.Head.Add(new TeamHead(community, shown, HeadHeight));
        Page.Head.Height = HeadHeight;
        var view = Content.Add(new TeamPopup(community, shown));
        View = view;

        var social = community.Social;
        community.Game.Cloud.Listen(DocumentPaths.GetLBTeamData(shown.TeamID), OnTeamChanged, view.Life);
        if (isOwn) community.Follow(view, UpdatedTeamDetails);

        void OnTeamChanged(Document? document)
        {
            var team = social.AllTeamsListener.AfterListenerGetSnapShotAction(shown.TeamID, document);
            if (team is not null)
            {
                social.LoadTeamUsers.LoadUsersOfTeam(shown.TeamID).ThenWith(view.Life, community.Game.Log, _ => view.SetData());
                return;
            }
            if (IsOpen && view.teamDetail.Leader != social.PlayerId) Ui.Toast("Team has been deleted by Leader!");
            Close();
        }

        void UpdatedTeamDetails()
        {
            if (!IsOpen || social.PlayerId is null || social.CurrentTeam.Team.TeamID == shown.TeamID) return;
            if (social.CurrentTeam.IsJoinedTheTeam) SetData(social.CurrentTeam.Team);
            else community.CreateButtonClick();
        }
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        View?.ShowContent();
    }
}
