/*
 * A row is built once and can be filled again with another team by SetData. Its badge, texts and
 * member count are made anew each time, while the button stays and only changes its words and
 * tint. A press goes to the team finder with the team that the row holds at that moment.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A row for a team that the player could join.</summary>
public sealed class JoinTeam_LBTeamDetail : Row
{
    /// <summary>
    /// Starts as an empty team, so that it isn't null before the first SetData.
    /// </summary>
    public TeamDetail teamDetail { get; private set; } = new();

    public TextButton JoinBtn { get; }

    private readonly Community community;
    private readonly Row facts;

    public JoinTeam_LBTeamDetail(Community community) : base(Gap.Small)
    {
        this.community = community;
        var ui = community.Ui;
        Ground = ui.Art["ui/Row"];
        Height = 138;
        Padding = new(Gap.Small + 4, 0, Gap.Medium, Gap.Tiny);
        facts = Add(new Row(Gap.Small) { FillsWidth = true });
        // The button is kept when the team changes, so that no press on it is lost.
        JoinBtn = Add(ui.SmallButton(ui.Texts["Team/Join"], () => community.Finder.JoinClick(teamDetail, "Loading Team...")));
    }

    public void SetData(TeamDetail team)
    {
        teamDetail = team;
        var ui = community.Ui;
        var Team_badge = community.Badge(team, 116);
        var Team_name = ui.OneLine(team.TeamName, TypeSize.Body);
        // A description of nothing but spaces counts as none, and no label is made for it.
        var Team_Desc = team.TeamDESC.Trim() == "" ? null : ui.OneLine(team.TeamDESC, TypeSize.Tiny + 2, Ink.Caramel);
        var lines = new Column(0) { FillsWidth = true, Align = Align.Left };
        lines.Put(new Row(Gap.Tiny, Team_name, team.IsPrivate ? ui.Picture("ui/Lock", 44) : null), Team_Desc);

        JoinBtn.Words = ui.Texts[team.IsFull ? "Full" : "Team/Join"];
        // Grey only changes the look. A press on a full team still reaches JoinClick.
        JoinBtn.Tint = team.IsFull ? Tint.Grey : Tint.Green;
        facts.Refill(Team_badge, lines, ui.Stat(ui.Texts["Team/Members"], PlayerPieces.Members(team)));
    }
}
