/*
 * Builds a page with three tabs over a long chat, a grid and an empty list, and opens each in
 * turn. The chat list is made up front so that the checks can read it, while the other two are
 * made when their tab is first opened.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class TabbedPageScene : UiScene
{
    protected override void Build()
    {
        var chat = Ui.List<int>(Message, staysAtEnd: true);
        chat.Items = [.. Enumerable.Range(0, 10_000)];
        var page = Ui.SceneLayer.Add(new Page(Ui, "Teams", Theme.Teal) { Foot = Page.BarHeight });
        page.Head.Height = 320;
        page.SetTabs(("Chat", () => Ui.Well(Theme.Teal, chat)), ("Sweets", Sweets), ("Letters", Letters));
        // The tabs are null until SetTabs has run, so the badge can only be added after it.
        page.Tabs![2].Add(new Badge(Ui) { Count = 3 });

        Expect("the chat starts at its end", () => chat.Shown.Last().Index == 9_999);
        Step("open the grid", () => Click(page.Tabs[1]));
        Step("open the empty list", () => Click(page.Tabs[2]));
        Expect("only the empty list is shown", () => page.Content.Children.Count(tab => tab.IsVisible) == 1);
    }

    /// <summary>
    /// Repeats the text 1 to 9 times, so that the cards differ in length: number 4 gives 1 + 28 % 9
    /// = 2.
    /// </summary>
    private Node Message(int number) => Ui.Card(
        Ui.Picture("characters/DogHappy", 96),
        Ui.Text(string.Join(' ', Enumerable.Repeat("Save a rocket!", 1 + number * 7 % 9)), align: Align.Left),
        new Spacer());

    private Node Sweets()
    {
        var grid = Ui.List<int>(number => Ui.Card(Ui.Picture("drops/RedColor", 110), Ui.Text($"{number}")), perLine: 3);
        grid.Items = [.. Enumerable.Range(1, 100)];
        return Ui.Well(Theme.Orange, grid);
    }

    /// <summary>
    /// The list gets no items, so it shows its empty state.
    /// </summary>
    private Node Letters()
    {
        var list = Ui.List<int>(Message);
        list.Empty = StateView.Empty(Ui, "No letters yet");
        return Ui.Well(Theme.Pink, list);
    }
}
