/*
 * Builds what the home screen shows when a page has no entry in the sockets or its entry yields
 * nothing: a still kitchen scene for the home page, and a themed page with an empty-state text for
 * the others.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The pages that the home screen shows where no feature provides one.</summary>
internal static class StandInPages
{
    public static Node Make(Ui ui, HomePage page)
    {
        if (page == HomePage.Home) return Kitchen(ui);
        var theme = page switch
        {
            HomePage.Events => Theme.Orange,
            HomePage.Team => Theme.Teal,
            HomePage.Areas => Theme.Pink,
            _ => Theme.Purple,
        };
        // The title's key contains the enum member's name, such as "Home/Events", so renaming a
        // member also changes the key.
        var made = new Page(ui, ui.Texts[$"Home/{page}"], theme) { Foot = Page.BarHeight };
        var well = made.Content.Add(ui.Well(theme, StateView.Empty(ui, ui.Texts["Home/Soon"], ui.Texts["Home/SoonText"])));
        well.Gravity = Gravity.Middle;
        return made;
    }

    private static Node Kitchen(Ui ui)
    {
        var kitchen = new Sprite(ui.Art["backdrops/PlayKitchen"]) { IsStill = true }.CoverStage(ui);
        // The pivot is the bottom middle, so Place sets where the figure stands.
        kitchen.Add(new Sprite(ui.Art["characters/BakerHappy"]) { Pivot = new(0.5f, 1), Place = new(540, 1502), Size = new(860) });
        return kitchen;
    }
}
