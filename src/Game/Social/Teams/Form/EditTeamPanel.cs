/*
 * Fills the form with the current team when the panel is built and sends the settings when the
 * leader saves. A save goes out only if the player can act online, the form is valid and something
 * differs from the team.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>The panel in which the leader changes the team's settings.</summary>
public sealed class EditTeamPanel : Dialog
{
    public TeamForm Form { get; }

    private readonly Community community;

    public EditTeamPanel(Community community) : base(community.Ui, community.Ui.Texts["Team/EditTitle"], Theme.Teal, width: 980)
    {
        this.community = community;
        Content.Padding = Content.Padding with { Left = Gap.Large, Right = Gap.Large };
        Form = Content.Add(new TeamForm(community, width: 890));
        Form.SetData(community.Social.CurrentTeam.Team);
        Content.Add(Ui.MainButton(Texts["Team/Save"], ModifyBtnClick));
        community.CloseWhenTeamIsLeft(this, isForLeader: true);
    }

    private void ModifyBtnClick()
    {
        if (!community.CanActOnline() || !Form.Check()) return;
        // Read again at the press, so the form is compared with the team as it is now and not as
        // it was when the panel opened.
        var team = community.Social.CurrentTeam.Team;
        if (TeamFounding.IsSame(team, Form.Settings))
        {
            Ui.Toast("Please Modify TeamDetails!");
            return;
        }
        community.Await(community.Founding.Modify(team.TeamID, Form.Settings), result =>
        {
            // A failure keeps the panel open with everything that was typed. With any other
            // result, ShowResult reports it and the panel closes.
            if (result == TeamResult.Failed)
            {
                Ui.Toast("Server Error, Please Modify After sometimes!");
                return;
            }
            community.ShowResult(result, "Team has been Modified Sucessfully");
            Close();
        });
    }
}
