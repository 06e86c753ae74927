using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A player as a row of any ranked list.</summary>
public static class TopPlayers_LBUserDetail
{
    public const string Crown = "Crown";

    /// <summary>In a leaderboard: under his name stands his team, or else his slogan.</summary>
    /// <param name="rightBlock">Mostly a <c>ui.Stat</c>.</param>
    public static void SetData(Community community, RankRow row, LBUserDetail user, params IEnumerable<Node?> rightBlock)
    {
        var (ui, team) = (community.Ui, community.Social.AllTeams.GetTeamDetail(user.TeamID));
        var slogan = user.UserBio.Trim() is not "" and var bio ? bio : team?.TeamName;
        var Team_icon = team is null ? null : community.Badge(team, 44);
        var TeamBlock = slogan is null ? null : new Row(Gap.Tiny, Team_icon, ui.OneLine(slogan, TypeSize.Tiny + 2, Ink.Caramel));
        Show(community, row, user, TeamBlock, rightBlock);
    }

    /// <summary>Among the members of a team: under his name stands his post.</summary>
    public static void SetMember(Community community, RankRow row, LBUserDetail user, TeamDetail team)
    {
        var ui = community.Ui;
        var post = user.ID == team.Leader ? LeaderTag("Leader", "#e2640f")
            : user.ID == team.CoLeader ? LeaderTag("CoLeader", "#1565d8") : null;
        Show(community, row, user, post,
            [ui.Stat(ui.Texts["Team/Helps"], ui.Texts.ToFormat(user.Help), 130), Level(ui, user)]);

        Row LeaderTag(string post, string colour) => new(
            Gap.Tiny / 2, new Sprite(ui.Art[$"people/Role{post}"]) { Name = Crown, Size = new(50) },
            ui.Tag(ui.Texts[$"Team/{post}"], Colour.Of(colour)));
    }

    public static Column Level(Ui ui, LBUserDetail user) => ui.Stat(ui.Texts["Team/Level"], ui.Texts.ToFormat(user.ReachLevel), 130);

    private static void Show(Community community, RankRow row, LBUserDetail user, Node? below, IEnumerable<Node?> rightBlock)
    {
        row.IsPremium = user.IsPurchasedRiveZura;
        row.ShowCells(
        [
            new ProfilePictureController(community, user, PlayerPieces.PictureSize) { IsSolid = false },
            new Column(0, community.NameLine(user), below) { FillsWidth = true, Align = Align.Left },
            .. rightBlock,
        ]);
    }
}
