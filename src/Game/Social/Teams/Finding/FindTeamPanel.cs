using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The tab for finding a team: suggestions, a search by name or id, and a random team.</summary>
public sealed class FindTeamPanel : Column, ITabContent, IScrollPositionMessagesReceiver
{
    private const int MinTextLength = 3;

    public TextField FindNameInputField { get; }

    public FindTeamScroller scrollView { get; }

    private Ui Ui => community.Ui;

    private readonly Community community;
    private readonly Button ClearBtn;

    /// <summary>The text of the current search. Empty while suggestions are shown.</summary>
    private string SearchTeamKeyWord = "";

    public FindTeamPanel(Community community) : base(Gap.Small + 4)
    {
        this.community = community;
        FillsWidth = true;
        FillsHeight = true;

        FindNameInputField = Ui.Field("Team search", Ui.Texts["Team/SearchHint"], 570, PlayerText.MaxNameLength);
        FindNameInputField.Entered += _ => SearchClick();
        FindNameInputField.Edited += text =>
        {
            if (text == "") ClearBtnClick();
        };

        ClearBtn = FindNameInputField.Add(Ui.RoundButton("Clear the search", "people/Cross", ClearBtnClick, Tint.Red, 68));
        ClearBtn.Anchor = new(1, 0.5f);
        ClearBtn.X = -48;
        ClearBtn.IsVisible = false;

        var randomButton = Ui.SmallButton(Ui.Texts["Team/Random"], tint: Tint.Gold, width: 330, icon: "people/Dice");
        randomButton.Pressed += () =>
        {
            var die = randomButton.Content.Children[0].Children[0];
            OnRandomButtonClick(die);
        };

        scrollView = new(community) { Empty = NoTeamsYet(community), AlwaysGivesWay = true };
        var SearchBtn = Ui.RoundButton("Search", "people/Search", SearchClick, size: 104);
        var SearchBar = new Row(Gap.Small, FindNameInputField, SearchBtn, randomButton);

        Put(SearchBar, Ui.Well(Theme.Teal, scrollView));
        ScrollPositionDetector.Watch(scrollView, this);
        community.Follow(this, SetUsers);
    }

    /// <summary>
    /// The view when there are no teams. It offers to create the first team, or says at which level that will be possible. Players who are
    /// in a team only read that no team was found.
    /// </summary>
    public static StateView NoTeamsYet(Community community)
    {
        var ui = community.Ui;
        var level = SceneController.teamModuleUnlockLevel;
        if (community.Me.TeamID != "") return StateView.Empty(ui, ui.Texts["No Team Found"]);
        var isOpen = community.Game.MyDB.CurrentLevel >= level;
        return new(
            ui, community.Badge(team: null, 180), ui.Texts["Team/NoneYet"],
            isOpen ? ui.Texts["Team/NoneYetText"] : ui.Texts["Team/NoneYetEarly", ("level", level)],
            isOpen ? ui.Button(ui.Texts["Create Team"], community.CreateButtonClick, Tint.Green, 480) : null);
    }

    public void ShowContent()
    {
        OnScrollStartPassed();
        scrollView.RiseIn();
    }

    public void CloseContent() => ClearBtnClick();

    /// <summary>Loads new suggestions. Also called when the list is pulled down.</summary>
    public void OnScrollStartPassed() => community.Finder.LoadSuggested().Forget(Ui.Game.Log);

    public void OnScrollNormalPositionAchieved() => SetUsers();

    public void SearchClick()
    {
        var text = FindNameInputField.Text;
        var key = text.Trim();
        if (text.Length < MinTextLength) Refuse("Please Enter at least 3 characters!", clears: false);
        else if (key.Any(char.IsSurrogate)) Refuse("Invalid Characters!", clears: true);
        else if (key == "") Refuse("Please Enter TeamName or TeamID!", clears: true);
        else Search(key);
    }

    public void ClearBtnClick()
    {
        FindNameInputField.Text = "";
        if (SearchTeamKeyWord != "") ShowResults(key: "");
    }

    private void OnRandomButtonClick(Node die)
    {
        die.Turn = 0;
        die.RotateTo(360, 0.5, AutoEase.BackOut);
        // Random teams are only for players without a team.
        if (community.Me.TeamID != "") Ui.Toast("No Team Found");
        else community.Finder.OnRandomButtonClick(APIHandler.memberRequirementForTeamEvents, community.Finder.Suggested());
    }

    private void Refuse(string why, bool clears)
    {
        Ui.Toast(why);
        FindNameInputField.Begin().Shake(14, 0.3);
        if (clears) ClearBtnClick();
    }

    private void Search(string key) => community.Await(community.Finder.LoadMatches(key), isLoaded =>
    {
        if (!isLoaded) Ui.Toast(community.Social.IsInReach ? "Sever Error, Please Find After Sometime!" : ToastMessage.Offline);
        if (!Life.HasEnded) ShowResults(key);
    }, "Loading Teams...");

    /// <summary>Shows the teams that match a search, or the suggestions if its text is empty.</summary>
    private void ShowResults(string key)
    {
        SearchTeamKeyWord = key;
        ClearBtn.IsVisible = key != "";
        scrollView.Empty = key == "" ? NoTeamsYet(community) : StateView.Empty(Ui, Ui.Texts["No Team Found"], Ui.Texts["Team/NoMatchText"]);
        SetUsers();
        scrollView.JumpTo(0, alignment: 0);
        scrollView.RiseIn();
    }

    /// <summary>Updates the list of teams.</summary>
    private void SetUsers() =>
        scrollView.Items = SearchTeamKeyWord == "" ? community.Finder.Suggested() : community.Finder.SearchTeam(SearchTeamKeyWord);
}
