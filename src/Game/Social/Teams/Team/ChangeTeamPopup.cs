/*
 * Asks before a player gives up a team, with one dialog for leaving and for changing. The
 * constructor shows the current team alone, and SetData adds the arrow and the other team. The
 * effect of Yes depends on newTeam and not on isLeaving: null leaves, anything else joins that
 * team, so SetData has to come before the answer when the player is changing teams.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>Asks whether the player wants to leave their team, or to change to another one.</summary>
public sealed class ChangeTeamPopup : Dialog, IShows<TeamDetail>
{
    private readonly Community community;
    private readonly Row badges = new(Gap.Small);
    private TeamDetail? newTeam;

    /// <param name="isLeaving">Whether the player leaves without joining another team.</param>
    public ChangeTeamPopup(Community community, bool isLeaving)
        : base(community.Ui, community.Ui.Texts[isLeaving ? "Team/LeaveTitle" : "Team/ChangeTitle"], Theme.Teal)
    {
        this.community = community;
        Name = isLeaving ? nameof(SelectPopup.LeaveTeamPopup) : nameof(ChangeTeamPopup);
        var current = community.Social.CurrentTeam;
        var oldTeam = current.Team;
        // The member count is tested first, so a leader who is alone gets the text for the last
        // member. An ordinary member of a larger team gets null, and no caption is added.
        var outcome = oldTeam.Member == 1 ? "Team/LastLeaves"
            : current.I_Am_TeamLeader ? "Team/LeaderLeaves"
            : null;
        badges.Put(Block(oldTeam));
        var yes = Ui.Button(Texts["Button/Yes"], YesClick, isLeaving ? Tint.Red : Tint.Green, 360);
        yes.IsCostly = true;
        Content.Put(
            badges,
            Ui.Text(Texts[isLeaving ? "Team/LeaveText" : "Team/ChangeText"], TypeSize.Large),
            outcome is null ? null : Ui.Caption(Texts[outcome], TypeSize.Small + 2),
            new Row(Gap.Medium, Ui.Button(Texts["Button/No"], Close, width: 360), yes));
        community.CloseWhenTeamIsLeft(this);
    }

    public void SetData(TeamDetail shown)
    {
        newTeam = shown;
        var arrow = Ui.Picture("ui/HelpArrow", 110);
        arrow.Turn = -45;
        var oldBadge = Block(community.Social.CurrentTeam.Team);
        var newBadge = Block(shown);
        badges.Refill(oldBadge, arrow, newBadge);
    }

    private Column Block(TeamDetail team) =>
        new(Gap.Tiny, community.Badge(team, 220), Ui.OneLine(team.TeamName, TypeSize.Body)) { Width = 310 };

    private void YesClick()
    {
        // A refusal returns before Close, so the dialog stays open for another try.
        if (!community.CanActOnline()) return;
        Close();
        if (newTeam is null) community.Popups.LeaveTeam();
        else community.Join(newTeam);
    }
}
