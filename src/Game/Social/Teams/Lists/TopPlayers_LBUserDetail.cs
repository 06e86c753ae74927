/*
 * Builds the cells of a player's row for two uses: rankings through SetData and a team's member
 * list through SetMember. Both prepare the lines below the name and the blocks on the right, then
 * hand them to Show, which puts the picture, the name column and the blocks into the row. A line
 * that doesn't apply is passed as null and dropped there. Nothing is kept between calls, so a row
 * depends only on the arguments and the cached team.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A player as a row of any ranked list.</summary>
public static class TopPlayers_LBUserDetail
{
    public const string Crown = "Crown";

    /// <summary>Fills a row of a leaderboard, with the player's slogan and team below the name.</summary>
    /// <param name="rightBlock">Usually a <c>ui.Stat</c>.</param>
    public static void SetData(Community community, RankRow row, LBUserDetail user, params IEnumerable<Node?> rightBlock)
    {
        var ui = community.Ui;
        // The team comes from the cache by its id; when none is found, the row simply has no team
        // line.
        var team = community.Social.AllTeams.GetTeamDetail(user.TeamID);
        var Slogan = user.UserBio.Trim() == "" ? null : ui.OneLine(user.UserBio, TypeSize.Tiny, Ink.Caramel);
        // The badge shrinks from 44 to 34 when a slogan already takes up a line above it.
        var TeamBlock = team is null ? null
            : new Row(Gap.Tiny, community.Badge(team, Slogan is null ? 44 : 34), ui.OneLine(team.TeamName, TypeSize.Tiny, Ink.Caramel));
        Show(community, row, user, [Slogan, TeamBlock], rightBlock);
    }

    /// <summary>Fills a row in a team's list of members, with the player's role below the name.</summary>
    public static void SetMember(Community community, RankRow row, LBUserDetail user, TeamDetail team)
    {
        var ui = community.Ui;
        // The leader is tested first, so a player whose id stands in both roles gets only the
        // leader's tag.
        var roleTag = user.ID == team.Leader ? LeaderTag("Leader", "#e2640f")
            : user.ID == team.CoLeader ? LeaderTag("CoLeader", "#1565d8")
            : null;
        Show(community, row, user, [roleTag],
            [ui.Stat(ui.Texts["Team/Helps"], ui.Texts.ToFormat(user.Help), width: 130), Level(ui, user)]);

        Row LeaderTag(string role, string colour) => new(
            Gap.Tiny / 2, new Sprite(ui.Art[$"people/Role{role}"]) { Name = Crown, Size = new(50) },
            ui.Tag(ui.Texts[$"Team/{role}"], Colour.Of(colour)));
    }

    public static Column Level(Ui ui, LBUserDetail user) => ui.Stat(ui.Texts["Team/Level"], ui.Texts.ToFormat(user.ReachLevel), width: 130);

    private static void Show(
        Community community, RankRow row, LBUserDetail user, IEnumerable<Node?> belowName, IEnumerable<Node?> rightBlock)
    {
        row.IsPremium = user.IsPurchasedRiveZura;
        // OfType skips nulls, so the count below is that of the lines really shown. With slogan
        // and team it is 2 and the name gets the small size; with one or none it keeps the body
        // size. A member's row has at most one line, so its name is never reduced.
        List<Node> lines = [.. belowName.OfType<Node>()];
        row.ShowCells(
        [
            new ProfilePictureController(community, user, PlayerPieces.PictureSize) { IsSolid = false },
            new Column(0, [community.NameLine(user, lines.Count > 1 ? TypeSize.Small : TypeSize.Body), .. lines])
                { FillsWidth = true, Align = Align.Left },
            .. rightBlock,
        ]);
    }
}
