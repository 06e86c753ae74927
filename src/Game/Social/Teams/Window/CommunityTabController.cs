using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <summary>Which tabs of the team's page the player has, and which of them is open.</summary>
public sealed class CommunityTabController(Community community)
{
    /// <summary>The tab that was asked for last; none while the page is closed.</summary>
    public int CurrentOpenSideTab { get; private set; } = CommunityBoardPanel.None;

    public Signal onTabChosen { get; } = new(community.Game.Log);

    /// <summary>From left to right.</summary>
    public List<CommunityBoardPanel> PanelTabs => [.. community.Tabs.All.Where(tab => tab.Number switch
    {
        CommunityBoardPanel.Chat or CommunityBoardPanel.MyTeam => IsMember,
        CommunityBoardPanel.Create or CommunityBoardPanel.Join => !IsMember,
        _ => true,
    }).OrderBy(tab => tab.Number == CommunityBoardPanel.Join ? 0 : tab.Number)];

    /// <summary>The one that was asked for, if the player has it; else the chat for a member, and the form for everybody else.</summary>
    public CommunityBoardPanel? Shown => PanelTabs.MinBy(tab => tab.Number == CurrentOpenSideTab ? 0 : tab.Number);

    private bool IsMember => community.Social.CurrentTeam.IsJoinedTheTeam;

    public void SideTabClick(int number)
    {
        CurrentOpenSideTab = number;
        onTabChosen.Raise();
    }

    internal void Forget() => CurrentOpenSideTab = CommunityBoardPanel.None;
}
