using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// A page of the home that needs other players. Until they are loaded, it says what is missing. If the connection is lost while the player
/// is looking, the content stays.
/// </summary>
public abstract class TeamsPanel : Node
{
    private enum State
    {
        Open,
        ComingSoon,
        Locked,
        Offline,
        SignIn,
        Loading,
    }

    /// <summary>Whether the home shows this page.</summary>
    public bool isActive { get; private set; } = true;

    protected Community Community { get; }

    protected Ui Ui => Community.Ui;

    private readonly HomePage page;

    /// <summary>The page that is shown instead of the content, and says what is missing.</summary>
    private readonly Page gate;

    private readonly Column well;
    private State? state;
    private Node? content;
    private LoadingScreen? loadingScreen;

    protected TeamsPanel(Community community, HomePage page, Page gate)
    {
        Community = community;
        this.page = page;
        Size = gate.Size;
        Pivot = TopLeft;
        Clock = community.Game.Clocks.Real;
        this.gate = Add(gate);
        gate.Foot = Page.BarHeight;

        well = gate.Content.Add(Ui.Well(page == HomePage.Team ? Theme.Teal : Theme.Purple));
        well.Gravity = Gravity.Middle;

        var game = community.Game;
        community.App.Home.onTabChanged.Listen(OnPageTurned, Life);
        game.Vexo_GameDelegates.onLogin.Listen(Refresh, Life);
        game.Vexo_GameDelegates.onLogout.Listen(Refresh, Life);
        game.Resumed.Listen(OnApplicationFocus, Life);
        game.Cloud.OnlineChanged += RefreshUnlessOpen;
        Life.AtEnd(() => game.Cloud.OnlineChanged -= RefreshUnlessOpen);
    }

    /// <summary>Shows the content, or the first thing that is missing: the level, the connection or the account.</summary>
    public void TeamPanelClicked()
    {
        var social = Community.Social;
        var isTeamPage = page == HomePage.Team;
        if (social.APIHandler.IsCommingSoon) Show(State.ComingSoon);
        else if (isTeamPage && Community.Game.MyDB.CurrentLevel < SceneController.teamModuleUnlockLevel) Show(State.Locked);
        else if (!social.IsInReach) Show(State.Offline);
        else if (isTeamPage && social.PlayerId is null) Show(State.SignIn);
        else
        {
            var loading = social.APIHandler.LoadUserAndTeamsIfNotLoaded();
            if (!loading.IsCompleted) Show(State.Loading);
            loading.ThenWith(Life, Community.Game.Log, isLoaded =>
            {
                if (!isLoaded) Show(State.Offline);
                else if (isTeamPage && social.PlayerId is null) Show(State.SignIn);
                else Show(State.Open);
            });
        }
    }

    /// <summary>Creates the content. Called once, when everything is loaded.</summary>
    protected abstract Node MakeContent();

    /// <summary>Called whenever the content is shown.</summary>
    protected abstract void Opened();

    /// <summary>Called when the home has turned to another page, or when the game resumes offline.</summary>
    protected virtual void CloseClick()
    {
    }

    private void OnPageTurned(HomePage shownPage)
    {
        var isShown = shownPage == page;
        if (isActive == isShown) return;
        isActive = isShown;
        if (isActive) TeamPanelClicked();
        else if (content is not null)
        {
            // A panel that is still loading would open over the other page.
            Ui.PopupManager.AllPopupsOff();
            CloseClick();
        }
    }

    private void Refresh()
    {
        if (isActive) TeamPanelClicked();
    }

    private void OnApplicationFocus()
    {
        if (!isActive || Community.Social.IsInReach) return;
        var wasOpen = state == State.Open;
        TeamPanelClicked();
        if (!wasOpen) return;
        if (page == HomePage.Team) Ui.ShowNoInternet();
        else Ui.Toast(ToastMessage.Offline);
        CloseClick();
    }

    private void RefreshUnlessOpen()
    {
        if (state != State.Open) Refresh();
    }

    private void Show(State newState)
    {
        var isOpen = newState == State.Open;
        if (newState != state)
        {
            var view = View(newState);
            well.Refill(view);
            loadingScreen?.Hide();
            loadingScreen = newState == State.Loading ? Add(MakeLoadingScreen(view!)) : null;
        }
        state = newState;

        gate.IsVisible = !isOpen;
        if (isOpen) content ??= Add(MakeContent());
        content?.IsVisible = isOpen;
        if (isOpen) Opened();
    }

    /// <summary>Creates the loading screen. It lies over the content, which shows through as the screen fades.</summary>
    /// <param name="after">The view to show after a time-out.</param>
    private LoadingScreen MakeLoadingScreen(StateView after)
    {
        var top = gate.Head.Height;
        var screen = new LoadingScreen(Ui, new(Width, Height - Page.BarHeight - top)) { Pivot = TopLeft, Y = top, Order = 1 };
        after.IsVisible = false;
        screen.Life.AtEnd(() => after.IsVisible = true);
        return screen;
    }

    private StateView? View(State shown) => shown switch
    {
        State.ComingSoon => StateView.Empty(Ui, Ui.Texts["Home/Soon"], Ui.Texts["Home/SoonText"]),
        State.Locked => StateView.Locked(Ui, SceneController.teamModuleUnlockLevel, Ui.Texts["Team/LockedText"]),
        State.Offline => StateView.Offline(Ui, TeamPanelClicked),
        State.SignIn => new(Ui, Ui.Picture("people/SignInBook", 420), Ui.Texts["Team/SignInTitle"], Ui.Texts["Team/SignInText"],
            Ui.MainButton(Ui.Texts["Team/SignIn"], OnLoginButtonClick)),
        State.Loading => StateView.Waiting(Ui),
        _ => null,
    };

    private void OnLoginButtonClick()
    {
        if (!Community.Social.IsInReach)
        {
            Ui.Toast(ToastMessage.Offline);
            return;
        }
        Community.App.Analytics.CloudEvent.GameMiscEvent(MiscEvents.login, EventAction.clicked);
        Community.SignInToJoin();
    }
}
