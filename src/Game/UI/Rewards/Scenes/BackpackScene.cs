using Dornapel.Platform.Input;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class BackpackScene : RewardsScene
{
    protected override void Build()
    {
        Grant([new(TapBreaker, 7), new(CrossCutter, 3), new(GasBurst, 1)]);
        Game.MyDB.SaveRewardData(MagicBowl, 0);
        var backpack = Ui.Open(new Vexo_BoosterBackPack(Ui));
        var bowl = backpack.SpawnedCards[2];
        var glove = backpack.SpawnedCards[4];
        PassTime(1);
        glove.Press();
        PassTime(1);

        Step("press the bowl twice within its turn", () =>
        {
            Click(bowl);
            Click(bowl);
        });
        Expect("it has turned once", () => bowl.ShowsInfo && glove.ShowsInfo);
        Step("turn it back, and get some", () =>
        {
            Click(bowl);
            Grant([new(MagicBowl, 120)]);
        });
        Expect("it shows them", () => !bowl.ShowsInfo && bowl.itemCountText.Text == "120");
        Step("leave the glove alone", () =>
        {
            glove.StartAutoOff();
            PassTime(4.5);
        });
        Expect("it has turned back by itself", () => !glove.ShowsInfo);
        Step("Escape", () => Type(Key.Escape));
        Expect("it is closed", () => !backpack.IsOpen);
    }
}
