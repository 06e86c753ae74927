using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The home's leaderboard page. Tabs choose the ranking, and two pills choose the country or the world.</summary>
public sealed class LeaderBoardNewPopupController : TeamsPanel
{
    /// <summary>The number of the open tab, or -1 before any has been opened.</summary>
    public int CurrentActivateBlock { get; private set; } = -1;

    private IReadOnlyList<LeaderBoardTopbar> Topbar1Btns => Community.Boards.All;

    private Column OpenTabWell => page.Content.Children.OfType<Column>().First(well => well.IsVisible);

    private Page page = null!;
    private Pills? Topbar2Btns;
    private Podium? podium;
    private Node? block;

    public LeaderBoardNewPopupController(Community community)
        : base(community, HomePage.Leaderboard, gate: NewPage(community.Ui, headHeight: 420)) =>
        TeamPanelClicked();

    /// <summary>Opens a tab. The first tab starts with the country, the second with the world, and so on in turn.</summary>
    public void Topbar1BtnClick(int entry)
    {
        CurrentActivateBlock = entry;
        page.Tab = entry;
        Topbar2Btns?.Remove();
        Topbar2Btns = OpenTabWell.Add(new Pills(Ui, Theme.Gold,
            new Choice(Ui.Texts["Ranking/Country"], "people/Country"), new Choice(Ui.Texts["Ranking/World"], "people/World")));
        Topbar2Btns.Opened += Topbar2BtnClick;
        Topbar2BtnClick(entry);
    }

    /// <summary>Shows the ranking of the country for an even number, and that of the world for an odd one.</summary>
    public void Topbar2BtnClick(int entry)
    {
        var isLocal = entry % 2 == 0;
        Topbar2Btns!.Chosen = entry % 2;
        podium?.Remove();
        block?.Remove();
        podium = page.Head.Add(new Podium(Ui));
        if (isLocal) podium.Add(SetCurrentCountry());
        block = OpenTabWell.Add(Topbar1Btns[CurrentActivateBlock].Make(isLocal, podium));
        (block as ITabContent)?.ShowContent();
    }

    protected override Node MakeContent()
    {
        page = NewPage(Ui, headHeight: 940);
        page.SetTabs([.. Topbar1Btns.Select(tab => (Ui.Texts[tab.Name], (Func<Node>)(() => Ui.Well(Theme.Purple))))]);
        page.TabOpened += Topbar1BtnClick;
        return page;
    }

    // Opens the second tab, if there is one.
    protected override void Opened() => Topbar1BtnClick(Math.Min(1, Topbar1Btns.Count - 1));

    /// <summary>Returns a label with the name of the player's country.</summary>
    private Chip SetCurrentCountry() =>
        new(Ui, "people/Country", Ui.Texts.NameOfCountry(Community.Game.GameUtilities.GetCurrentCountry), ChipLook.Dark)
        {
            MaxWidth = 340,
            Place = new(196, 290),
        };

    private static Page NewPage(Ui ui, float headHeight)
    {
        var page = new Page(ui, "", Theme.Purple, "people/RankingStage") { Foot = Page.BarHeight };
        page.Add(new Ribbon(ui, ui.Texts["Home/Leaderboard"], Theme.Pink) { Place = new(Stage.Width / 2, 88) });
        page.Head.Height = headHeight;
        return page;
    }
}
