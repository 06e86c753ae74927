using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>A list of players below a search field. Emptying the field brings the whole list back.</summary>
public abstract class PlayerSearchDialog : Dialog
{
    /// <summary>The players in the list.</summary>
    public List<LBUserDetail> UserList => found ?? Listed();

    protected Playmates Playmates { get; }
    protected GameFriendsManager Manager => Playmates.Manager;
    protected Row SearchRow { get; }

    private readonly TextField inputField;
    private readonly Vexo_VerticleRecyclableScrollView<Column, LBUserDetail> list;

    /// <summary>The result of the search. Null while the whole list is shown.</summary>
    private List<LBUserDetail>? found;

    /// <summary>The number of the latest search. The results of earlier searches are ignored.</summary>
    private int latestSearch;

    protected PlayerSearchDialog(Playmates playmates, string title, float fieldWidth = 780)
        : base(playmates.Ui, playmates.Ui.Texts[title], Theme.Orange, width: 1000)
    {
        Playmates = playmates;
        Content.Height = 1616;
        Content.Padding = Content.Padding with { Left = Gap.Large, Right = Gap.Large };
        inputField = Ui.Field("Player search", Texts["Friends/SearchHint"], fieldWidth, PlayerText.MaxNameLength);
        inputField.Entered += FindClick;
        inputField.Edited += text =>
        {
            if (text == "") ResetUsers();
        };
        list = Ui.List<LBUserDetail>(MakeRow);
        SearchRow = new(Gap.Small, inputField, Ui.RoundButton("Search", "people/Search", OnButtonClick_Search, size: 104));
        Content.Put(SearchRow, Ui.Well(Theme.Orange, list));
    }

    /// <summary>Returns the players who are shown without a search.</summary>
    protected abstract List<LBUserDetail> Listed();

    protected abstract Task<List<LBUserDetail>> Find(string text);

    protected abstract Node MakeRow(LBUserDetail user);

    /// <summary>Returns the notice for an empty list when there is no search.</summary>
    protected abstract StateView NoRecordFound();

    protected override void Opened()
    {
        Load();
        Playmates.Follow(this, state: () => Manager.isInitialized ? Playmates.StateOf(UserList) : "not loaded", UpdateUsers);
    }

    protected void UpdateUsers()
    {
        if (!Manager.isInitialized) return;
        list.Empty = found is null ? NoRecordFound() : StateView.Empty(Ui, Texts["Friends/NobodyFound"]);
        list.Items = UserList;
    }

    /// <summary>Ends the search, and scrolls to the top of the list.</summary>
    protected void Clear()
    {
        inputField.Text = "";
        ResetUsers();
        list.ScrollTo(0);
    }

    private void Load()
    {
        list.Empty = StateView.Waiting(Ui);
        Manager.InitializeGameFriendsManagerData().ThenWith(Life, Ui.Game.Log, isLoaded =>
        {
            if (isLoaded) UpdateUsers();
            else list.Empty = StateView.Offline(Ui, Load);
        });
    }

    private void OnButtonClick_Search() => FindClick(inputField.Text);

    private void FindClick(string text)
    {
        latestSearch++;
        var search = latestSearch;
        if (!Ui.RequireSendableText(inputField))
        {
            ResetUsers();
            return;
        }
        Find(text.Trim()).ThenWith(Life, Ui.Game.Log, users =>
        {
            if (search != latestSearch) return;
            found = users;
            UpdateUsers();
            list.ScrollTo(0);
        });
    }

    private void ResetUsers()
    {
        found = null;
        latestSearch++;
        UpdateUsers();
    }
}
