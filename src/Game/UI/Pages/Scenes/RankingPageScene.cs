/*
 * Shows a ranking of 10,000 rows on a full page and follows the player's own row through each
 * place it can have: below the view, in it, above it, and outside the ranking. The steps depend on
 * each other, because each starts from the scroll position that the last one left.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class RankingPageScene : UiScene
{
    private static readonly string[] Names = ["Rosalind", "Fennel", "Amara", "Nonno Gino", "<b>[[name]]</b>", new('W', 60), "Whiskers"];

    protected override void Build()
    {
        // An index counted from 0, so the row shows place 41, as the heading above the list does.
        const int own = 40;
        var chosen = -1;
        var list = new RankedList<int>(Ui, Theme.Red, (row, number) => row.Show(
            Ui.Picture("characters/DogHappy", 104), Names[number % Names.Length], number == own ? Words.Plain("Cupcake Club") : null,
            number < 3 ? Ui.Picture("rewards/ChestGold", 110) : null, new Chip(Ui, "rewards/Star", $"{10_000 - number}", ChipLook.Sunken)))
        {
            Chosen = number => chosen = number,
        };
        // The red line comes above index 6, between places 6 and 7.
        list.Show([.. Enumerable.Range(0, 10_000)], number => number == own, cut: (Before: 6, "At least 5 stars are needed for a reward"));
        var page = new FullPage(Ui, "Chef League", Theme.Purple, "backdrops/Wallpaper");
        page.Page.Head.Height = 560;
        page.Page.PutOnSeam(new CountdownChip(Ui, Game.Calendar.Now.AddHours(62.5)));
        page.AddHelp(DoNothing);
        page.Content.Put(
            Ui.Inset(Ui.Picture("ui/Trophy", 110), Ui.Caption("Your place"), Ui.Heading("41", TypeSize.Title, Theme.Red)), list);
        Ui.Open(page);

        Expect("the player's row is pinned to the lower edge", () => list.Pinned is { IsVisible: true, Y: > 500 });
        Step("press the pinned row", () => Click(list.Pinned));
        Expect("the list has scrolled to the row itself", () => !list.Pinned.IsVisible);
        // Rows are reused while scrolling, so the row is looked up by its index among those shown
        // now.
        Step("press that row", () => Click(list.List.Shown.First(shown => shown.Index == own).Row));
        Expect("the press has called back", () => chosen == own);
        Step("scroll to the end", () => Type(Key.End));
        Expect("the player's row is pinned to the upper edge", () =>
            list.Pinned is { IsVisible: true, Y: 0 } && list.List.Shown.Last().Index == 9_999);
        Step("drop out of the ranking", () =>
        {
            // The new ranking has no own row, which clears the pinned copy's state, so the row
            // below the ranking must be set afterwards. Rank 0 shows a dash instead of a number.
            list.Show([0, 1, 2]);
            list.ShowOwnBelow(own, rank: 0);
        });
        Expect("the row is pinned to the lower edge", () => list.Pinned is { IsVisible: true, Y: > 500 });
    }
}
