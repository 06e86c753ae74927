/*
 * Shows the page in the middle of a rush, with two chests claimed and the third step 62% full.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class CookRushScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.CookRush, new CookRushFeature());
        AdvanceLadder(feature.Rush!, steps: 2, shareOfNext: 0.62);
        var view = Ui.Open(new Vexo_CookRushEventUIView(Ui, feature.Rush!, feature.Shown!));

        // The last chest is still closed. An opened one would show no bubble.
        Step("look into the last chest", () => Click(view.santasFortuneChestUIViews[^1].mainObject));
        Expect("a bubble shows its rewards", () => Ui.Bubble.IsShown);
        Step("ask for help", () => feature.Shown!.OpenHelp());
    }
}
