using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The services that all screens about other players share. Later features add their tabs and actions here.</summary>
public sealed class Community
{
    /// <summary>The sound of joining a team.</summary>
    public const string Cheer = "UiGoalComplete";

    public GameApp App { get; }

    public Ui Ui => App.Ui;

    public GameRoot Game => App.Game;

    public SocialData Social { get; }

    public TeamPopups Popups { get; }

    public TeamsData Data { get; }

    public LBUserDetail Me => Social.CurrentUser.User;

    /// <summary>The tabs of the team's page.</summary>
    public Socket<CommunityBoardPanel> Tabs { get; } = new();

    /// <summary>The tabs of the leaderboard page.</summary>
    public Socket<LeaderBoardTopbar> Boards { get; } = new();

    /// <summary>Actions that other features offer for another player, each null if it doesn't apply.</summary>
    public Socket<Func<LBUserDetail, UserActionButton?>> UserActions { get; } = new();

    /// <summary>Opens the list of friends to invite into the team. Set by the friends feature.</summary>
    public Action? InviteFriends { get; set; }

    /// <summary>Posts a message in the global chat, and returns true once it is stored. Set by the global chat.</summary>
    public Func<GlobalChatData, Task<bool>>? SendGlobalChatMessage { get; set; }

    /// <summary>The unsent text of each player in each chat, kept until the game ends.</summary>
    internal Dictionary<(string? Player, string Chat), string> UnsentTexts { get; } = [];

    public CommunityTabController CommunityTabController { get; }

    public ProfilePictureSetter Pictures { get; }

    public RandomTeamFinder Finder { get; }

    public TeamFounding Founding { get; }

    public TeamInvitations Invitations { get; }

    public Community(GameApp app, SocialDataFeature socialData, TeamsData data)
    {
        App = app;
        Social = socialData.Social;
        Popups = socialData.Popups;
        Data = data;
        CommunityTabController = new(this);
        Pictures = new(app);
        Finder = new(this);
        Founding = new(Social, data);
        Invitations = new(this);
    }

    /// <summary>The badge of a team. Without a team, or with an unknown icon, it is the empty shield.</summary>
    public Sprite Badge(TeamDetail? team, float size) => Ui.Picture(Social.teamModuleScriptable.TeamIcon(team?.TeamIcon ?? 0), size);

    public void ChatButtonClick() => CommunityPanelCicked(CommunityBoardPanel.Chat);

    public void CreateButtonClick() => CommunityPanelCicked(CommunityBoardPanel.Create);

    public void GlobalChatButtonClick() => CommunityPanelCicked(CommunityBoardPanel.GlobalChat);

    /// <summary>
    /// Opens a tab of the team's page, and closes the panels in front of it. If the player doesn't have that tab, their first one opens.
    /// </summary>
    public void CommunityPanelCicked(int tab)
    {
        CommunityTabController.SideTabClick(tab);
        if (App.Home.Screen is null) return;
        App.Home.OpenPage(HomePage.Team);
        Ui.PopupManager.AllPopupsOff();
        foreach (var panel in Ui.Panels.Reverse().ToList()) panel.Close();
    }

    /// <summary>Signs the player in and then opens the list of teams, even if signing in restarts the game with another save.</summary>
    public void SignInToJoin()
    {
        Game.SPrefs.SetString(DBKeys.JoinsAfterSignIn, "1");
        var isOpened = App.Doors.Open(Door.SignIn, closed: () =>
        {
            if (Social.PlayerId is null) Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        });
        if (isOpened) return;
        Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        Ui.Toast("Home/Soon");
    }

    /// <summary>Continues what <see cref="SignInToJoin"/> has begun, unless the game is about to restart with another save.</summary>
    internal void ContinueJoining()
    {
        if (!Game.SPrefs.HasKey(DBKeys.JoinsAfterSignIn) || Game.CloudSave.Swap.IsReady || Social.PlayerId is null) return;
        Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        CommunityPanelCicked(CommunityBoardPanel.Join);
    }

    /// <summary>Shows a player's profile, or says that there is no connection. This works without signing in.</summary>
    public void OpenProfile(LBUserDetail user)
    {
        if (!Social.IsInReach)
            ExplainUnavailable(() => Ui.PopupManager.WhichPopupOn(SelectPopup.InternetConnetionPopup, isOffOtherPopup: false));
        else Popups.SetDataAboutUserPopup(user);
    }

    /// <summary>Says why other players can't be reached: they are not available yet, or there is no connection.</summary>
    public void ExplainUnavailable(Action sayOffline)
    {
        if (Social.APIHandler.IsCommingSoon) Ui.Toast("Home/Soon");
        else sayOffline();
    }

    /// <summary>Shows a team after loading its members, or says why that isn't possible.</summary>
    /// <param name="loading">The key of the text shown while the members are loaded.</param>
    public void OpenTeam(TeamDetail team, string loading = "Loading Team...")
    {
        if (!Social.IsInReach)
        {
            ExplainUnavailable(Ui.ShowNoInternet);
            return;
        }
        Await(Load(), found =>
        {
            if (found is not null) Popups.SetDataAboutJoinTeamPopup(found);
        }, loading);

        async Task<TeamDetail?> Load()
        {
            var found = await Social.TeamManager.FetchTeam(team.TeamID);
            if (found.IsThere) await Social.LoadTeamUsers.LoadUsersOfTeams([team.TeamID]);
            else Ui.Toast(found.IsMissing ? "Team Is Deleted And All User of Team Left!" : ToastMessage.Offline);
            return found.Value;
        }
    }

    /// <summary>Moves the player into a public team, out of any other, and opens its chat.</summary>
    public void Join(TeamDetail team) => Popups.LeaveTeam(newTeam: team, result =>
    {
        if (result != TeamResult.Done) return;
        // LeaveTeam has also joined the new team and opened its chat.
        Ui.PopupManager.UpdatePopups();
        Ui.Toast("You Joined the Team");
        Ui.Stage.Sound(Cheer);
    });

    /// <summary>Tells the player the result of an action, and returns whether it succeeded.</summary>
    /// <param name="done">The key of the text for success.</param>
    public bool ShowResult(TeamResult result, string done)
    {
        if (result == TeamResult.Done) Ui.Toast(done);
        else Popups.ShowFailure(result);
        return result == TeamResult.Done;
    }

    /// <summary>Whether the player is online and signed in. If not, a toast says so.</summary>
    public bool CanActOnline()
    {
        if (Social.IsInReach && Social.PlayerId is not null) return true;
        if (!Social.IsInReach) ExplainUnavailable(() => Ui.Toast(ToastMessage.Offline));
        else Popups.ShowFailure(TeamResult.NotSignedIn);
        return false;
    }

    /// <summary>Closes a panel about the player's team when they are no longer in that team.</summary>
    /// <param name="isForLeader">Whether it also closes when the team gets another leader.</param>
    public void CloseWhenTeamIsLeft(Popup popup, bool isForLeader = false)
    {
        var before = CurrentTeam();
        Follow(popup, () =>
        {
            if (CurrentTeam() != before) popup.Close();
        });

        (string Id, string Leader) CurrentTeam()
        {
            var team = Social.CurrentTeam.Team;
            return (team.TeamID, isForLeader ? team.Leader : "");
        }
    }

    /// <summary>Blocks all input until the answer has arrived.</summary>
    public void Await<T>(Task<T> work, Action<T> then, string? loading = null)
    {
        if (loading is not null) Ui.Loader.SetDynamicText(Ui.Texts[loading]);
        Ui.Loader.SetLoading(true);
        work.ThenWith(App.Life, Game.Log, answer =>
        {
            Ui.Loader.SetLoading(false);
            then(answer);
        });
    }

    /// <summary>Calls <paramref name="show"/> now, and after every change of players or teams for as long as the node exists.</summary>
    public void Follow(Node node, Action show)
    {
        var delegates = Game.Vexo_GameDelegates;
        var isDue = false;
        Signal[] signals =
        [
            delegates.onUpdateLeaderBoardUsers, delegates.onUpdateLeaderBoardTeams, delegates.onUserTeamDataChaged,
            delegates.onOnlineUsersCountChange, delegates.onLeaderboardUserDataParsed, delegates.onUserDataChaged, delegates.onLogout,
        ];
        foreach (var signal in signals) signal.Listen(ShowSoon, node.Life);
        Social.LeaderBoardTeamDelegates.onUpdateTeam.Listen(_ => ShowSoon(), node.Life);
        Social.LeaderBoardTeamDelegates.onRemoveTeam.Listen(_ => ShowSoon(), node.Life);
        show();

        // Changes come in bursts, and the player and the team of one transaction arrive separately.
        void ShowSoon()
        {
            if (isDue) return;
            isDue = true;
            Game.Clocks.Real.After(0.1, () =>
            {
                isDue = false;
                show();
            }, node.Life);
        }
    }
}
