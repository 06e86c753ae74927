/*
 * Opens a full page over a home page, then a second one from a card, and checks that the home page
 * stays hidden until both have closed again.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class BackdropPageScene : UiScene
{
    protected override void Build()
    {
        // The home page's watcher hears only of full pages opened after it is made, so it has to
        // exist before the first one opens.
        var home = Ui.SceneLayer.Add(new Page(Ui, "Home"));
        // Hides the home screen while a full page covers it.
        _ = new IsObjectVisible(Ui, home);
        var page = new FullPage(Ui, "Daily Quests", Theme.Teal);
        var cards = Enumerable.Range(1, 12).Select(number => Ui.CardButton(
            Open, Ui.Picture("drops/RedColor", 120), Ui.Text($"Collect {number * 50} sweets"), new Spacer(),
            Ui.SmallButton("Claim"))).ToList();
        page.Page.Head.Height = 420;
        page.Page.SetBackdrop("backdrops/Wallpaper");
        page.Page.HangRibbon();
        page.Content.Put(new CountdownChip(Ui, Game.Calendar.Now.AddHours(11), ChipLook.Dark), Ui.Scroll(cards), Ui.MainButton("Play"));
        Ui.Open(page);

        Expect("the home screen under the page isn't drawn", () => !home.IsVisible);
        Step("press a card", () => Click(cards[1]));
        Step("Escape", () => Type(Key.Escape));
        // The watcher keeps a single covered flag, not a count, so a close event for the inner
        // page alone would bring the home page back too early.
        Expect("one page is left, and covers the home screen", () => Ui.Panels.Count == 1 && !home.IsVisible);
        Step("Escape again", () => Type(Key.Escape));
        Expect("the home screen is back", () => home.IsVisible);
    }

    private void Open() =>
        Ui.Open(new FullPage(Ui, "One quest", Theme.Orange)).Content.Put(StateView.Locked(Ui, level: 30, picture: "rewards/ChestGold"));
}
