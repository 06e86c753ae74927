/*
 * Tests the fee of a second duel: one coin too few starts nothing, and the exact fee starts it.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleStartScene : RivalScene
{
    protected override void Build()
    {
        // The first duel is free. It is used up here, so that the next one costs a fee.
        var battle = Fight(timeShare: 1.1, points: 0);
        battle.Event.OnRewardCollect();
        var fee = battle.Event.Controller.Fee;
        // This sets the balance and adds nothing to it, so the coins are known whatever the player
        // had before.
        Game.MyDB.SaveRewardData(RewardTypes.Coin, fee - 1);
        var popup = Open<BattleArena>(battle.Shown);
        Step("start with one coin too few", () => Click(popup.PlayButton));
        Expect("nothing starts", () => Coins == fee - 1 && battle.Event.Controller.Duel is null);
        Step("get the missing coin", () => Game.MyDB.Grant(RewardTypes.Coin, 1));
        Step("start", () => Click(popup.PlayButton));
        Step("wait for the opponent", () => AdvanceTime(2));
        // The balance was fee - 1, one coin was granted, and the fee took them all.
        Expect("the duel runs",
            () => Coins == 0 && popup.OpponentProfileParent.NameText.Text == battle.Event.Controller.Duel?.Opponent.DisplayName);
    }
}
