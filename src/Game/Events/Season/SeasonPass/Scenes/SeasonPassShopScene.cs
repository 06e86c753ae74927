/*
 * Presses the pass's row in the shop, which must be there exactly once, and expects a panel other
 * than the shop to be in front.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;

namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassShopScene : PassScene
{
    protected override void Build()
    {
        ReachStep(step: 0);
        App.Plug(new ShopFeature());
        App.Doors.Open(Door.Shop);
        var row = Ui.Panels.OfType<ShopController>().Single().Rows.OfType<Vexo_VerirEduzShopIAPButton>().Single();

        Step("activate the pass", () => Click(row.Button));
        Expect("the panel to buy the pass replaces the shop", () => Ui.Panels.Count > 0 && Ui.Panels[^1] is not ShopController);
    }
}
