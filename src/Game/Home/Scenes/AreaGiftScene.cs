/*
 * Plays a gift chest from its arrival to its closing, with one click to open it and a second to
 * collect.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class AreaGiftScene : UiScene
{
    protected override void Build()
    {
        // The argument is evaluated first, so Grant runs before the chest is spawned.
        var gift = AreaGiftScript.SpawnGiftBox(Ui, Game.Rewards.Grant([new(RewardTypes.Coin, 100), new(RewardTypes.Unlimited_Life, 15)]));

        LetTimePass("the chest comes");
        Step("open it", () => Click(gift));
        Expect("the chest is open", () => gift.currentClickState == AreaGiftScript.ClickState.CollectRewards);
        LetTimePass("look at the gifts");
        Step("collect", () => Click(gift));
        Expect("the gift screen has closed", () => !gift.IsOpen);
    }
}
