/*
 * Lets the player choose between coins and a bowl, and checks when each effect comes: the reward
 * is granted at the press, but the callback runs only after the show has ended.
 */
using Dornapel.Platform.Input;
using static Dornapel.Game.Foundation.RewardTypes;

namespace Dornapel.Game.UI;

public sealed class ChooseRewardScene : RewardsScene
{
    protected override void Build()
    {
        AddCounters();
        int? picked = null;
        Ui.Rewards.OpenChooseRewardPanel(
            new(Coin, 300), new(Unlimited_MagicBowl, 30), reward => Game.Rewards.ClaimOnce("Choice", [reward]), number => picked = number);
        AdvanceTime(1.5);

        // Escape must leave the panel open, since the next step presses one of its buttons.
        Step("try to leave", () => Type(Key.Escape));
        Step("take the bowl", () => Click(Front<ChooseRewardController>().Buttons[1]));
        Expect("the player has the bowl before it lands, and the callback waits",
            () => Game.MyDB.IsUnlimited(Unlimited_MagicBowl) && picked is null);
        LetTimePass("let it land");
        Expect("the callback was told the choice", () => picked == 1);
    }
}
