using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class CookRushEndScene : LadderScene
{
    protected override void Build()
    {
        var rush = Plug(EventKeys.CookRush, new CookRushFeature()).Rush!;
        AdvanceLadder(rush, steps: 2);
        // With the tests' figures, the rush is over by then.
        Game.Calendar.Jump(TimeSpan.FromHours(3));
        Ui.Open(new Vexo_CookRushEventEndPanel(Ui, rush));

        Step("go on", () => Ui.Panels[0].Close());
        Expect("the result is shown only once", () => !rush.CanShowSantasFortuneEventEndPopup());
    }
}
