/*
 * Draws the head of a team's page and keeps it current. The constructor places the badge, the
 * lines of text and the edit button, and leaves the lines empty. It then gives UpdatedTeamDetails
 * to community.Follow, and that method fills in what depends on the team's data.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The head of a team's page: badge, name, description, type and id, and an edit button for the leader.</summary>
public sealed class TeamHead : Node
{
    public TeamHead(Community community, TeamDetail team, float height)
    {
        var ui = community.Ui;
        Size = new(Stage.Width, height);
        Pivot = TopLeft;
        Clock = ui.Stage.Clocks.Real;

        var badge = Add(community.Badge(team, 290));
        badge.Pivot = new(0.5f, 0.05f);
        badge.Place = new(190, 90);
        // Starts the badge at a turn of 35 and swings it upright. This happens once per head, as
        // updates exchange only the picture.
        badge.Turn = 35;
        badge.RotateTo(0, 0.7, AutoEase.BackOut);

        var lines = Add(new Column(Gap.Tiny) { Align = Align.Left, Pivot = new(0, 0.5f), Place = new(350, 228), Width = 600 });
        var EditBtn = Add(ui.RoundButton("Edit the team", "people/Edit", () =>
        {
            if (community.CanActOnline()) ui.PopupManager.WhichPopupOn(SelectPopup.EditTeam, isOffOtherPopup: false);
        }));
        EditBtn.Place = new(Width - 90, 300);

        community.Follow(this, UpdatedTeamDetails);

        void UpdatedTeamDetails()
        {
            // Overwrites the captured parameter, so the last known team stays on show when the
            // cache no longer has it.
            team = community.Social.AllTeams.GetTeamDetail(team.TeamID) ?? team;
            // A new badge is made just for its picture, and the node that is already placed, and
            // may still be turning, is kept.
            badge.Picture = community.Badge(team, badge.Width).Picture;
            // Judged again at each update, so the button comes or goes when the team's leader
            // changes.
            EditBtn.IsVisible = team.Leader == community.Social.PlayerId;
            var type = ui.Tag(ui.Texts[team.IsPrivate ? "Private" : "Public"], Colour.Of(team.IsPrivate ? "#7a1fc4" : "#2f9a1e"));
            lines.Refill(
                ui.HeadLine(team.TeamName, 80), ui.HeadLine(team.TeamDESC, TypeSize.Small + 2, Colour.Of("#fff3c4")),
                new Row(Gap.Small, type, ui.HeadLine(ui.Texts["Team/Id", ("id", team.TeamID)], TypeSize.Small - 2)) { Height = 60 });
        }
    }
}
