/*
 * Keeps the team page's tabs and head in step with the tab controller and the player's current
 * team. Clicks, requests from elsewhere and changes in the community all end in SetTab, which
 * compares the present state with teamId and openTab. It rebuilds the tabs only for another team
 * and calls Open only for another tab. The base class decides when the content is created, shown
 * and closed.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The home's page for teams. Its tabs change whenever the player joins or leaves a team.</summary>
public sealed class CommunityPopupCotroller : TeamsPanel
{
    /// <summary>The page with the tabs. Null until it is opened for the first time.</summary>
    public Page? Page { get; private set; }

    private CommunityTabController TabController => Community.CommunityTabController;

    private List<CommunityBoardPanel> tabs = [];
    private CommunityBoardPanel? openTab;
    /// <summary>
    /// Null until the first SetTab. A player without a team has the id "", which differs from null,
    /// so the first call builds the tabs in either case.
    /// </summary>
    private string? teamId;
    private Func<Node>? makeHead;
    private Node? head;

    public CommunityPopupCotroller(Community community) : base(community, HomePage.Team, Gate(community.Ui))
    {
        // TeamPanelClicked can create and open the content at once, so it comes last, when the
        // base class is fully set up.
        Life.AtEnd(TabController.ForgetOpenTab);
        TeamPanelClicked();
    }

    protected override Node MakeContent()
    {
        // Page is set before the listeners are attached, because SetTab reads it.
        var page = new Page(Ui, "", Theme.Teal, TeamPageHead.Wall) { Foot = UI.Page.BarHeight, Clock = Clock };
        Page = page;
        page.TabOpened += index => TabController.SideTabClick(tabs[index].Number);
        TabController.onTabChosen.Listen(SetTab, page.Life);
        Community.Follow(page, SetTab);
        return page;
    }

    protected override void Opened() => SetTab();

    /// <summary>
    /// Clearing openTab and makeHead makes the next SetTab open its tab afresh with a new head,
    /// even if it is the same tab as before.
    /// </summary>
    protected override void CloseClick()
    {
        TabController.ForgetOpenTab();
        Ui.Input.Focus = null;
        openTab = null;
        makeHead = null;
        foreach (var content in Page!.Content.Children.OfType<ITabContent>()) content.CloseContent();
    }

    /// <summary>Returns the page that says why the teams can't be shown.</summary>
    private static Page Gate(Ui ui)
    {
        var gate = new Page(ui, "", Theme.Teal, TeamPageHead.Wall);
        gate.Head.Add(new CooksHead(ui));
        gate.Head.Height = CooksHead.HeightWithoutTabs;
        return gate;
    }

    private void SetTab()
    {
        if (!isActive || TabController.Shown is not { } shown) return;
        var page = Page!;
        var currentTeamId = Community.Social.CurrentTeam.Team.TeamID;
        if (currentTeamId != teamId)
        {
            // A request for a tab that the player has lost is dropped. For example, after Create
            // (3) was requested and the player has joined a team, Shown falls back to the lowest
            // member tab. Were 3 kept, it would open again once the player left that team.
            var isRequestedTabShown = shown.Number == TabController.CurrentOpenSideTab;
            if (!isRequestedTabShown) TabController.ForgetOpenTab();
            teamId = currentTeamId;
            tabs = TabController.PanelTabs;
            openTab = null;
            makeHead = null;
            UpdateApplyButtonOnOff(page, shown);
        }
        if (shown != openTab) Open(page, shown);
    }

    /// <summary>Replaces the page's tabs by those that the player has now.</summary>
    private void UpdateApplyButtonOnOff(Page page, CommunityBoardPanel shown) =>
        page.SetTabs(tabs.IndexOf(shown), [.. tabs.Select(tab => (Ui.Texts[tab.Name], tab.Make))]);

    private void Open(Page page, CommunityBoardPanel shown)
    {
        page.Tab = tabs.IndexOf(shown);
        openTab = shown;
        // Delegates for the same method on the same object are equal, so moving between two tabs
        // with the default head keeps the existing node.
        var make = shown.Head ?? (teamId == "" ? Cooks : TeamBadgeAndName);
        if (make != makeHead)
        {
            head?.Remove();
            makeHead = make;
            head = page.Head.Add(make());
            head.Pivot = TopLeft;
            page.Head.Height = head.Height;
        }

        var tabLabel = page.Tabs![page.Tab].Content;
        tabLabel.Begin().JumpTo(tabLabel.X, tabLabel.Y, height: 8, 0.2, ease: AutoEase.Linear);
        // Comes after page.Tab is set, since the content to notify is found by its visibility.
        page.Content.Children.OfType<ITabContent>().FirstOrDefault(content => ((Node)content).IsVisible)?.ShowContent();
    }

    private Node Cooks() => new CooksHead(Ui);

    private Node TeamBadgeAndName() => TeamPageHead.Short(Community);
}
