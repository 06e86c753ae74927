using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <summary>The tabs of the team's page that the player has, and the one that is open.</summary>
public sealed class CommunityTabController(Community community)
{
    /// <summary>The tab that was last requested, or none while the page is closed.</summary>
    public int CurrentOpenSideTab { get; private set; } = CommunityBoardPanel.None;

    public Signal onTabChosen { get; } = new(community.Game.Log);

    /// <summary>The player's tabs, from left to right. The tab for joining a team is the first.</summary>
    public List<CommunityBoardPanel> PanelTabs => [.. community.Tabs.All.Where(tab => tab.Number switch
    {
        CommunityBoardPanel.Chat or CommunityBoardPanel.MyTeam => IsMember,
        CommunityBoardPanel.Create or CommunityBoardPanel.Join => !IsMember,
        _ => true,
    }).OrderBy(tab => tab.Number == CommunityBoardPanel.Join ? 0 : tab.Number)];

    /// <summary>The requested tab if the player has it. Otherwise the chat for members, or the form for a new team for others.</summary>
    public CommunityBoardPanel? Shown =>
        PanelTabs.Find(tab => tab.Number == CurrentOpenSideTab) ?? PanelTabs.MinBy(tab => tab.Number);

    private bool IsMember => community.Social.CurrentTeam.IsJoinedTheTeam;

    public void SideTabClick(int number)
    {
        CurrentOpenSideTab = number;
        onTabChosen.Raise();
    }

    internal void ForgetOpenTab() => CurrentOpenSideTab = CommunityBoardPanel.None;
}
