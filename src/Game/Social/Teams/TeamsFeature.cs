/*
 * Plugs teams and leaderboards into the app by handing factories and handlers to it, so that
 * pages, tabs and panels are created only when they are needed. PlugInto builds one Community,
 * which every factory and handler here shares. AddPages and Register then fill the home's pages,
 * the two tab sets and the popup manager. The handlers attached last carry on work that waits for
 * data, a connection, a login or a scene.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>Finding, creating, leading and leaving a team, and the home's pages for teams and leaderboards.</summary>
public sealed class TeamsFeature : IFeature
{
    /// <summary>The services for screens about other players. Null when the game runs without other players.</summary>
    public Community? Community { get; private set; }

    public void PlugInto(GameApp app)
    {
        // Without the social data or the figures for teams, nothing is registered and Community
        // stays null, so users of that property must check it.
        if (app.Find<SocialDataFeature>() is not { } socialData || app.Game.Figures.Read<TeamsData>() is not { } data) return;
        var community = new Community(app, socialData, data);
        Community = community;

        // Writes picture 1 only if no choice is stored, so a picture chosen earlier survives each
        // start.
        if (!app.Game.SPrefs.HasKey(DBKeys.AvtarKey)) app.Game.SPrefs.SetInt(DBKeys.AvtarKey, 1);
        app.Sockets.Avatars.Add(size => new ProfilePictureController(community, size) { IsSolid = false });
        AddPages(community);
        Register(community, app.Ui.PopupManager);

        // Founding is settled both when leaderboard data has been parsed and when the online state
        // changes, so Settle has to cope with repeated calls.
        app.Game.Vexo_GameDelegates.onLeaderboardUserDataParsed.Listen(SettleFounding, app.Life);
        app.Game.Cloud.OnlineChanged += SettleFounding;
        app.Game.Vexo_GameDelegates.onLogin.Listen(community.ContinueJoining, app.Life);
        // Arrivals in other scenes are ignored. Joining continues only in LevelScene, and also
        // after each login, whatever the scene.
        app.SceneController.Arrived.Listen(kind =>
        {
            var isHome = kind == MyScenes.LevelScene;
            if (isHome) community.ContinueJoining();
        }, app.Life);
        community.Social.AllUsersListener.onRemoveCurrentTeam.Listen(team =>
        {
            // Players who have left the team themselves, or signed out, need no message.
            if (community.Me.ID != "" && !community.Social.APIHandler.IsUserLeaveTeam)
                app.Ui.Toast(app.Ui.Texts["Team/NoLongerIn", ("team", team.TeamName)]);
        }, app.Life);

        void SettleFounding() => community.Founding.Settle().Forget(app.Game.Log);
    }

    /// <summary>
    /// The lambdas keep the holder of the current team and read its Team only when they run. A tab
    /// that is created again after a change of team therefore shows the new team.
    /// </summary>
    private static void AddPages(Community community)
    {
        var pages = community.App.Sockets.Pages;
        var tabs = community.Tabs;
        var current = community.Social.CurrentTeam;
        pages.Add(new(HomePage.Team, () => new CommunityPopupCotroller(community)));
        tabs.Add(new(CommunityBoardPanel.MyTeam, "Team/MyTeam", () => new TeamPopup(community, current.Team))
        {
            Head = () => new TeamHead(community, current.Team, height: 494),
        });
        tabs.Add(new(CommunityBoardPanel.Create, "Team/CreateTeam", () => new CreateTeamPanel(community)));
        tabs.Add(new(CommunityBoardPanel.Join, "Team/Join", () => new FindTeamPanel(community)));

        pages.Add(new(HomePage.Leaderboard, () => new LeaderBoardNewPopupController(community)));
        // Both boards get the same two arguments from their caller, isLocal and podium. The order
        // comes from the LeaderBoardTopbar constants, so it doesn't depend on which board is added
        // first.
        community.Boards.Add(
            new("Ranking/Players", (isLocal, podium) => new RecyclableScroller_LBUserDetails(community, isLocal, podium)),
            order: LeaderBoardTopbar.Players);
        community.Boards.Add(
            new("Team/Teams", (isLocal, podium) => new RecyclableScroller_TeamDetails(community, isLocal, podium)),
            order: LeaderBoardTopbar.Teams);
    }

    /// <summary>
    /// Lead ties a kind to an action that runs in place of a panel, while Register ties it to a
    /// factory for a panel. Two classes serve two kinds each, and only their flag tells the uses
    /// apart: isOwn for AboutJoinTeamPopup, isLeaving for ChangeTeamPopup.
    /// </summary>
    private static void Register(Community community, PopupManager popups)
    {
        // These kinds open a page of the home instead of a panel.
        popups.Lead(SelectPopup.ChatPopup, community.ChatButtonClick);
        popups.Lead(SelectPopup.CreateTeamPopup, community.CreateButtonClick);
        popups.Lead(SelectPopup.MyTeamPopup, () => community.CommunityPanelCicked(CommunityBoardPanel.MyTeam));
        foreach (var kind in new[] { SelectPopup.TopTeamsPopup, SelectPopup.TopPlayersPopup })
            popups.Lead(kind, () => community.App.Home.OpenPage(HomePage.Leaderboard));

        popups.Register(SelectPopup.AboutJoinTeamPopup, () => new AboutJoinTeamPopup(community));
        popups.Register(SelectPopup.AboutLeaveTeamPopup, () => new AboutJoinTeamPopup(community, isOwn: true));
        popups.Register(SelectPopup.LeaveTeamPopup, () => new ChangeTeamPopup(community, isLeaving: true));
        popups.Register(SelectPopup.ChangeTeamPopup, () => new ChangeTeamPopup(community, isLeaving: false));
        popups.Register(SelectPopup.EditTeam, () => new EditTeamPanel(community));
        popups.Register(SelectPopup.TeamBadgePopup, () => new TeamBadgePopup(community));
        popups.Register(SelectPopup.FindTeamPopup, () => new FindTeamPopup(community));
        popups.Register(SelectPopup.InfoPopup, () => new InfoPopup(community.Ui));
    }
}
