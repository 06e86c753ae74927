/*
 * Shows one of two lists in the same dialog, either the ranked top teams or the teams to join;
 * both are built once and switched by visibility. SetData filters and sorts the given teams into a
 * field, and ShowMatches narrows that field by the search text and fills the list in use. Updates
 * that the popup follows while open run through UpdatePopup, which keeps both the mode and the
 * last search.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>A list of the best teams, or of those that the player may join, with a search by name. It opens over any page.</summary>
public sealed class FindTeamPopup : Dialog, IShows<(List<TeamDetail> Teams, bool IsTop)>, IPopupView
{
    public TextField FindNameInputField { get; }

    private readonly Community community;
    private readonly RankedList<TeamDetail> topTeamList;
    private readonly FindTeamScroller joinTeamList;
    private List<TeamDetail> teams = [];
    private string searchText = "";
    private bool isChooseTopTeams = true;

    public FindTeamPopup(Community community) : base(community.Ui, community.Ui.Texts["Team/Teams"], Theme.Teal, width: 980)
    {
        this.community = community;
        FindNameInputField = Ui.Field("Team search", Texts["Team/Name"], 760, PlayerText.MaxNameLength);
        FindNameInputField.Entered += _ => SearchClick();
        topTeamList = new(Ui, Theme.Teal, (row, team) => TopTeam_LBTeamDetail.SetData(community, row, team))
        {
            Chosen = team => community.OpenTeam(team, "Loading Teams..."),
            Empty = StateView.Empty(Ui, Texts["No Team Found"]),
        };
        joinTeamList = new(community) { Empty = StateView.Empty(Ui, Texts["No Team Found"]) };
        Content.Height = 1500;
        Content.Padding = Content.Padding with { Left = Gap.Large, Right = Gap.Large };
        Content.Put(
            new Row(Gap.Small, FindNameInputField, Ui.RoundButton("Search", "people/Search", SearchClick, size: 104)),
            topTeamList, Ui.Well(Theme.Teal, joinTeamList));
    }

    public void SetData((List<TeamDetail> Teams, bool IsTop) shown)
    {
        isChooseTopTeams = shown.IsTop;
        topTeamList.IsVisible = shown.IsTop;
        // The parent is the well that the constructor puts around this list, so its frame
        // disappears together with the rows.
        joinTeamList.Parent!.IsVisible = !shown.IsTop;
        // Teams without members are dropped in both modes, but the level limit is only for
        // joining: at level 20, a team that requires 25 is missing from the join list and still
        // appears among the top teams.
        teams = HelperFunctions.SortingAccordingToReachLevel(
            shown.Teams.Where(team => team.Member > 0 && (shown.IsTop || team.RequiredLevel <= community.Game.MyDB.CurrentLevel)));
        // The sort is stable and false comes before true, so full teams move to the end while both
        // groups keep their order.
        if (!shown.IsTop) teams = [.. teams.OrderBy(team => team.IsFull)];
        ShowMatches();
    }

    /// <summary>
    /// Takes all loaded teams instead of the list last given to SetData; only the mode is carried
    /// over.
    /// </summary>
    public void UpdatePopup() => SetData(([.. community.Social.AllTeams.Teams.Values], isChooseTopTeams));

    public void SearchClick()
    {
        // The text is copied only here, so typing doesn't filter anything until the player
        // searches.
        searchText = FindNameInputField.Text.Trim();
        var matches = ShowMatches();
        if (matches == 0) Ui.Toast("Please Enter Valid Name!");
        joinTeamList.ScrollTo(0);
        topTeamList.List.ScrollTo(0);
    }

    protected override void Opened() => community.Follow(this, UpdatePopup);

    /// <summary>Shows the teams whose name contains the search text, and returns their number.</summary>
    private int ShowMatches()
    {
        var found = teams.FindAll(team => PlayerPieces.IsSubStringExist(team.TeamName, searchText));
        if (isChooseTopTeams) topTeamList.Show(found, team => team.TeamID == community.Me.TeamID);
        else joinTeamList.Items = found;
        return found.Count;
    }
}
