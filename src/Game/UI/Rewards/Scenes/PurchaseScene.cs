/*
 * Shows the purchase cart with a pack of four rewards, then with a longer list. The coins are
 * granted before the cart starts, but the counter may include them only after they have landed, so
 * both are checked once it has left.
 */
using Dornapel.Game.Foundation;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class PurchaseScene : RewardsScene
{
    protected override void Build()
    {
        RewardList pack = [new(Coin, 2000), new(TNTAndKnife, 2), new(PowerGlove, 2), new(Unlimited_Life, 60)];
        AddCounters();
        Ui.Rewards.OnPlayAnimations(Grant(pack), CallBack);
        AdvanceTime(2.4);

        Step("let the cart leave", () => AdvanceTime(1.5));
        Expect("the show is over, and the coins are counted", () => Calls == 1 && AreCoinsCounted);
        Step("buy twelve rewards", () => Ui.Rewards.OnPlayAnimations(Grant(Dozen), CallBack));
    }
}
