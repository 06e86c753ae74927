using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleResultScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(timeShare: 1.1, points: 13);
        var popup = Open<Vexo_ChefBattle_WinPopup>(battle.Shown);
        var coinsBefore = Coins;
        var prize = battle.Event.PendingRewards.AmountOf(RewardTypes.Coin);
        Step("claim", () => Click(popup.PlayButton));
        Expect("the win is paid at once", () => Coins == coinsBefore + prize);
    }
}
