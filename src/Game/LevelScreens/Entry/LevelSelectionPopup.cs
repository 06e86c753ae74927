/*
 * Shows the numbered levels of one list type, 30 to a page, and passes the number of a pressed
 * level to the pick callback. The paging and type buttons all go through ShowPage, which alone
 * sets currentPage and refills the grid, so the page stays within the list.
 */
using Dornapel.Game.App;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>All levels of a list, page by page. Only testers see this panel, so its words are not translated.</summary>
public sealed class LevelSelectionPopup : Dialog
{
    private const int itemPerPage = 30;

    /// <summary>
    /// The order in which the type button cycles. MainUser comes first to match the button's
    /// initial text.
    /// </summary>
    private static readonly CandyLevelTypeEnum[] Types =
        [CandyLevelTypeEnum.MainUser, CandyLevelTypeEnum.Tip, CandyLevelTypeEnum.QATeam, CandyLevelTypeEnum.TestingUser];

    public IReadOnlyList<Node> Items => itemRoot.Children;

    public Button NextButton { get; }

    private readonly GameApp app;
    private readonly Action<int> pick;
    private readonly Row itemRoot = new(Gap.Small) { MaxPerLine = 5, MinSize = new(0, 660), Gravity = Gravity.Top };
    private readonly TextButton typeButton;
    private int typeIndex;
    private int currentPage;

    public LevelSelectionPopup(GameApp app, Action<int> pick) : base(app.Ui, "Levels", Theme.Blue)
    {
        this.app = app;
        this.pick = pick;
        typeButton = Ui.Button(nameof(CandyLevelTypeEnum.MainUser), TypeButtonClicked);
        NextButton = Ui.SmallButton("Next", NextPageClicked, width: 180);
        Content.Put(itemRoot, new Row(Gap.Small, Ui.SmallButton("Back", PreviousPageClicked, width: 180), typeButton, NextButton));
        ShowPage(0);
    }

    private void NextPageClicked() => ShowPage(currentPage + 1);

    private void PreviousPageClicked() => ShowPage(currentPage - 1);

    private void TypeButtonClicked()
    {
        typeIndex = (typeIndex + 1) % Types.Length;
        typeButton.Text = $"{Types[typeIndex]}";
        ShowPage(0);
    }

    private void ShowPage(int page)
    {
        var count = app.Levels.GetMaxLevelCount(Types[typeIndex]);
        // The last page, counted from 0: 60 levels give 59 / 30 = 1, and 61 give 2. An empty list
        // gives page 0 with no items. The clamp turns Back on the first page and Next on the last
        // into a refill of the same page.
        var maxPage = Math.Max(0, count - 1) / itemPerPage;
        currentPage = Math.Clamp(page, 0, maxPage);
        itemRoot.Refill(Enumerable.Range(1, count).Skip(currentPage * itemPerPage).Take(itemPerPage).Select(LevelSelectionItem));
    }

    private TextButton LevelSelectionItem(int number)
    {
        var difficulty = app.GetActiveLevelDifficulty(number);
        var isEasy = difficulty == CandyLevelDifficulty.EasyLevel;
        var item = Ui.SmallButton($"{number}", () => pick(number), isEasy ? Tint.Green : Tint.Red, width: 142);
        // HardLevel is shown as Hard. Easy levels have no such label, just the green button.
        if (!isEasy) item.Add(Ui.Heading($"{difficulty}".Replace("Level", "", StringComparison.Ordinal), 26)).Anchor = new(0.5f, 0.96f);
        if (number == app.Levels.GetMaxLevelCount()) item.Add(Ui.Heading("Max", 26)).Anchor = new(0.5f, 0);
        // Levels that are not playable stay in the grid, but disabled.
        item.IsEnabled = app.Levels.IsPlayable(number);
        return item;
    }
}
