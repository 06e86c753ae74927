/*
 * Fills a team's row with its badge, name, optional description, member count and score, all read
 * from the given team.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A team as a row of any ranked list.</summary>
public static class TopTeam_LBTeamDetail
{
    public static void SetData(Community community, RankRow row, TeamDetail team)
    {
        var ui = community.Ui;
        // A description of nothing but spaces is passed as null, just like an empty one.
        var Team_dec = team.TeamDESC.Trim() == "" ? null : Words.Plain(team.TeamDESC);
        row.Show(
            community.Badge(team, PlayerPieces.PictureSize), team.TeamName,
            Team_dec,
            ui.Stat(ui.Texts["Team/Members"], PlayerPieces.Members(team)),
            ui.Stat(ui.Texts["Team/Score"], ui.Texts.ToFormat(team.TeamScore)));
    }
}
