using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive.Scenes;

public sealed class ChefBattleStartScene : RivalScene
{
    protected override void Build()
    {
        var battle = Fight(1.1, 0);
        battle.Event.OnRewardCollect();
        Game.MyDB.SaveRewardData(RewardTypes.Coin, 499);
        var popup = Open<BattleArena>(battle.Shown);
        Step("start with a coin too few", () => Click(popup.PlayButton));
        Expect("nothing starts", () => Coins == 499 && battle.Event.Controller.Duel is null);
        Step("find the coin", () => Game.MyDB.Grant(RewardTypes.Coin, 1));
        Step("start", () => Click(popup.PlayButton));
        Step("wait for the opponent", () => PassTime(2));
        Expect("the duel runs",
            () => Coins == 0 && popup.OpponentProfileParent.Duellist.Text == battle.Event.Controller.Duel?.Opponent.DisplayName);
    }
}
