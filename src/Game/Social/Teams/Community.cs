using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>What every screen with other players is handed, and where later features hang their own into its pages.</summary>
public sealed class Community
{
    /// <summary>The sound of coming into a team.</summary>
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

    /// <summary>The tabs of the page of leaderboards.</summary>
    public Socket<LeaderBoardTopbar> Boards { get; } = new();

    /// <summary>What else can be done to another player, beside leading him and opening his profile. Null: nothing.</summary>
    public Socket<Func<LBUserDetail, UserActionButton?>> UserActions { get; } = new();

    /// <summary>Opens the list of friends to invite into the team. Set by the room of friends.</summary>
    public Action? InviteFriends { get; set; }

    /// <summary>True once it is stored. Set by the global chat.</summary>
    public Func<GlobalChatData, Task<bool>>? SendGlobalChatMessage { get; set; }

    /// <summary>What each player has begun to write in each chat, until the game ends.</summary>
    internal Dictionary<(string? Player, string Chat), string> Unsent { get; } = [];

    public CommunityTabController CommunityTabController { get; }

    public ProfilePictureSetter Pictures { get; }

    public RandomTeamFinder Finder { get; }

    public TeamFounding Founding { get; }

    public TeamInvitations Invitations { get; }

    public Community(GameApp app, SocialDataFeature layer, TeamsData data)
    {
        App = app;
        Social = layer.Social;
        Popups = layer.Popups;
        Data = data;
        CommunityTabController = new(this);
        Pictures = new(app);
        Finder = new(this);
        Founding = new(Social, data);
        Invitations = new(this);
    }

    /// <summary>Without a team, or with a number that is no badge: the empty shield.</summary>
    public Sprite Badge(TeamDetail? team, float size) => Ui.Picture(Social.teamModuleScriptable.TeamIcon(team?.TeamIcon ?? 0), size);

    public void ChatButtonClick() => CommunityPanelCicked(CommunityBoardPanel.Chat);

    public void CreateButtonClick() => CommunityPanelCicked(CommunityBoardPanel.Create);

    public void GlobalChatButtonClick() => CommunityPanelCicked(CommunityBoardPanel.GlobalChat);

    /// <summary>
    /// Turns the home to the team's page, at a tab, and closes what stands before it. Where that tab is not for the player, he lands
    /// on his first.
    /// </summary>
    public void CommunityPanelCicked(int tab)
    {
        CommunityTabController.SideTabClick(tab);
        if (App.Home.Screen is null) return;
        App.Home.OpenPage(HomePage.Team);
        Ui.PopupManager.AllPopupsOff();
        foreach (var panel in Ui.Panels.Reverse().ToList()) panel.Close();
    }

    /// <summary>Signs the player in, and leads him to where a team is found: also when another save starts the game anew.</summary>
    public void SignInToJoin()
    {
        Game.SPrefs.SetString(DBKeys.JoinsAfterSignIn, "1");
        if (App.Doors.Open(Door.SignIn, () =>
        {
            if (Social.PlayerId is null) Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        })) return;
        Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        Ui.Toast("Home/Soon");
    }

    /// <summary>Takes up what <see cref="SignInToJoin"/> has begun, unless the game is about to start anew.</summary>
    internal void GoOnToJoin()
    {
        if (!Game.SPrefs.HasKey(DBKeys.JoinsAfterSignIn) || Game.CloudSave.Swap.IsReady || Social.PlayerId is null) return;
        Game.SPrefs.DeleteKey(DBKeys.JoinsAfterSignIn);
        CommunityPanelCicked(CommunityBoardPanel.Join);
    }

    /// <summary>Shows a player's profile, also to one who has not signed in, or says that there is no connection.</summary>
    public void OpenProfile(LBUserDetail user)
    {
        if (!Social.IsInReach)
            SayOutOfReach(() => Ui.PopupManager.WhichPopupOn(SelectPopup.InternetConnetionPopup, isOffOtherPopup: false));
        else Popups.SetDataAboutUserPopup(user);
    }

    /// <summary>The other players are still to come, or else there is no connection to them.</summary>
    public void SayOutOfReach(Action sayOffline)
    {
        if (Social.APIHandler.IsCommingSoon) Ui.Toast("Home/Soon");
        else sayOffline();
    }

    /// <summary>Loads a team's members and shows it, or says what hinders it.</summary>
    /// <param name="loading">The key of what is said meanwhile.</param>
    public void OpenTeam(TeamDetail team, string loading = "Loading Team...")
    {
        if (!Social.IsInReach)
        {
            SayOutOfReach(Ui.ShowNoInternet);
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

    /// <summary>Takes the player into a public team, out of his own if he has one, and to its chat.</summary>
    public void Join(TeamDetail team) => Popups.LeaveTeam(team, result =>
    {
        if (result != TeamResult.Done) return;
        Ui.PopupManager.UpdatePopups();
        Ui.Toast("You Joined the Team");
        Ui.Stage.Sound(Cheer);
    });

    /// <summary>Tells the player how something has ended.</summary>
    /// <param name="done">The key of what is said when it is done.</param>
    public bool IsDone(TeamResult result, string done)
    {
        if (result == TeamResult.Done) Ui.Toast(done);
        else Popups.Tell(result);
        return result == TeamResult.Done;
    }

    /// <summary>Whether the player is online and signed in. If not, a toast has said so.</summary>
    public bool MayAct()
    {
        if (!Social.IsInReach) SayOutOfReach(() => Ui.Toast(ToastMessage.Offline));
        else if (Social.PlayerId is null) Popups.Tell(TeamResult.NotSignedIn);
        else return true;
        return false;
    }

    /// <summary>Closes a popup about the player's team once he is out of that team.</summary>
    /// <param name="isForLeader">And once it has another leader.</param>
    public void CloseWithTeam(Popup popup, bool isForLeader = false)
    {
        var before = Now();
        Follow(popup, () =>
        {
            if (Now() != before) popup.Close();
        });

        (string, string) Now() => Social.CurrentTeam.Team is var team && isForLeader ? (team.TeamID, team.Leader) : (team.TeamID, "");
    }

    /// <summary>Stays the player's hands until an answer is there.</summary>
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

    /// <summary>Shows something now, and again whenever players or teams have changed, as long as a node lives.</summary>
    public void Follow(Node node, Action show)
    {
        var news = Game.Vexo_GameDelegates;
        var isDue = false;
        Signal[] signals =
        [
            news.onUpdateLeaderBoardUsers, news.onUpdateLeaderBoardTeams, news.onUserTeamDataChaged, news.onOnlineUsersCountChange,
            news.onLeaderboardUserDataParsed, news.onUserDataChaged, news.onLogout,
        ];
        foreach (var signal in signals) signal.Listen(Soon, node.Life);
        Social.LeaderBoardTeamDelegates.onUpdateTeam.Listen(_ => Soon(), node.Life);
        Social.LeaderBoardTeamDelegates.onRemoveTeam.Listen(_ => Soon(), node.Life);
        show();

        // News comes in heaps, and one transaction's team and player come apart.
        void Soon()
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
