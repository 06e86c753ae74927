/*
 * Opens the event as its button would, which leads to the greeting while a new rush is unseen, and
 * follows the play button to the page.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

public sealed class CookRushGreetingScene : LadderScene
{
    protected override void Build()
    {
        Plug(EventKeys.CookRush, new CookRushFeature()).Shown!.UnlockedBtnClick();
        var greeting = (Vexo_CookRushEventUnlockUIView)Ui.Panels[0];

        Step("play", () => Click(greeting.PlayButton));
        Expect("the event's page replaces the greeting", () => Ui.Panels is [Vexo_CookRushEventUIView]);
    }
}
