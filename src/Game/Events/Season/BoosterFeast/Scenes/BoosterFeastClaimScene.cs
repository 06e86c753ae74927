using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The last step is claimed on the feast's page, and the grand prize follows.</summary>
public sealed class BoosterFeastClaimScene : LadderScene
{
    protected override void Build()
    {
        var feast = Plug(EventKeys.BoosterFeast, new BoosterFeastFeature()).Feast!;
        // Claims all steps but the last, and fills the last.
        AdvanceLadder(feast, feast.Steps.Count - 1, shareOfNext: 1);
        var page = Ui.Open(new Vexo_BoosterFeastController(Ui, feast));

        Step("press the reward", () => Click(page.Reward));
        Step("let the reward come", () => AdvanceTime(1.5));
        Step("tap to claim", () => Click(Ui.Panels.OfType<FeastRewardShow>().Single().TapToClaimButton));
        Step("let the reward land", () => AdvanceTime(6));
        Expect("the grand prize follows", () => Ui.Panels[^1] is FeastGrandPrizePanel);
    }
}
