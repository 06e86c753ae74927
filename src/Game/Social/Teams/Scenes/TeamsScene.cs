/*
 * Takes a player without a team through the list, a search, a team's page and the join, and checks
 * the outcome of each stage.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A player without a team looks for one, and joins it.</summary>
public sealed class TeamsScene : PeopleScene
{
    /// <summary>
    /// Looked up again at each use. Single throws unless exactly one such panel is seen.
    /// </summary>
    private FindTeamPanel Panel => Seen().OfType<FindTeamPanel>().Single();

    protected override void Build()
    {
        Enter(isMember: false);
        App.Plug(new TeamChatFeature());
        OpenHome();
        Community.CommunityPanelCicked(CommunityBoardPanel.Join);

        Expect("the teams are listed", () => Panel.scrollView.Items.Count == 7);
        Step("search for part of a name", () =>
        {
            Input.Focus = Panel.FindNameInputField;
            // The capitals still find Berry Best, so the search must ignore case.
            Type("BERRY");
            Type(Key.Enter);
        });
        Expect("one is found", () => Panel.scrollView.Items is [{ TeamName: "Berry Best" }]);
        Step("open it", () => Click(Panel.scrollView.Shown.First().Row.JoinBtn));
        LetTimePass("look at it");
        Expect("its members are shown", () => Ui.Panels is [AboutJoinTeamPopup] && Says("4/30"));
        Step("join", () => Tap("Join"));
        LetTimePass("look on");
        // The page showed 4/30 before, so five members mean that the player has been counted in.
        // The empty list of panels shows that the page has closed.
        Expect("the player is in the team", () => Social.CurrentTeam.Team is { TeamName: "Berry Best", Member: 5 } && Ui.Panels is []);
    }
}
