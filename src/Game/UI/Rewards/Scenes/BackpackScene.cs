/*
 * Plays through the backpack with two of its cards, the bowl's and the glove's. It checks that a
 * card ignores a press while it turns, takes up a new number while it is open, and turns back by
 * itself, and that Escape closes the panel.
 */
using Dornapel.Platform.Input;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class BackpackScene : RewardsScene
{
    protected override void Build()
    {
        Grant([new(TapBreaker, 7), new(CrossCutter, 3), new(GasBurst, 1)]);
        // Starts the bowls at zero, so that the later grant of 120 must read exactly "120".
        Game.MyDB.SaveRewardData(MagicBowl, 0);
        var backpack = Ui.Open(new Vexo_BoosterBackPack(Ui));
        var bowl = backpack.SpawnedCards[2];
        var glove = backpack.SpawnedCards[4];
        AdvanceTime(1);
        glove.Press();
        AdvanceTime(1);

        Step("press the bowl's card twice while it turns", () =>
        {
            // If the second click counted, the card would be back on its front and ShowsInfo would
            // be false.
            Click(bowl);
            Click(bowl);
        });
        Expect("the bowl's card has turned only once, and the glove's is still turned", () => bowl.ShowsInfo && glove.ShowsInfo);
        Step("turn it back, and get more bowls", () =>
        {
            Click(bowl);
            Grant([new(MagicBowl, 120)]);
        });
        Expect("the card shows the new number", () => !bowl.ShowsInfo && bowl.itemCountText.Text == "120");
        Step("let the glove's card turn back by itself", () =>
        {
            glove.StartAutoOff();
            AdvanceTime(4.5);
        });
        Expect("it shows its front", () => !glove.ShowsInfo);
        Step("Escape", () => Type(Key.Escape));
        Expect("the backpack is closed", () => !backpack.IsOpen);
    }
}
