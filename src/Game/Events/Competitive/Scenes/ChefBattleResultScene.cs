/*
 * Lets a duel with 13 points run past its end and checks that claiming pays exactly the pending
 * coins.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleResultScene : RivalScene
{
    protected override void Build()
    {
        const double longerThanTheDuel = 1.1;
        var battle = Fight(timeShare: longerThanTheDuel, points: 13);
        var popup = Open<Vexo_ChefBattle_WinPopup>(battle.Shown);
        var coinsBefore = Coins;
        // Read before the claim, which may empty the pending rewards.
        var prize = battle.Event.PendingRewards.AmountOf(RewardTypes.Coin);
        Step("claim", () => Click(popup.PlayButton));
        Expect("the win is paid at once", () => Coins == coinsBefore + prize);
    }
}
