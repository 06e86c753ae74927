/*
 * Lets a rush run out with two chests claimed, and checks that opening its panel settles the
 * result.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class CookRushEndScene : LadderScene
{
    protected override void Build()
    {
        var rush = Plug(EventKeys.CookRush, new CookRushFeature()).Rush!;
        AdvanceLadder(rush, steps: 2);
        Game.Calendar.Jump(TimeSpan.FromDays(1));
        // Asked before the panel opens, because opening it turns the answer to false.
        var isDue = rush.CanShowSantasFortuneEventEndPopup();
        Ui.Open(new Vexo_CookRushEventEndPanel(Ui, rush));

        Step("go on", () => Ui.Panels[0].Close());
        Expect("the result is shown only once", () => isDue && !rush.CanShowSantasFortuneEventEndPopup());
    }
}
