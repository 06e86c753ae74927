using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

public sealed class CoinTabScene : EconomyScene
{
    protected override void Build()
    {
        var tab = Add(new SideBarTabHandler(Ui), 0, 400);
        tab.MoveIn(250);

        LetTimePass("let it come");
        Expect("it shows what it was told", () => tab is { barHolder.Value: 250, currentBarStatus: SideBarTabHandler.BarStatus.visible });
        Step("send coins into it", () => tab.StartCoinMoveAnimation(40, ItemMover.CoinSpawnPosBase, 1.4f, () => tab.MoveOut()));
        Step("wait", () => PassTime(0.5));
        Expect("it has shown the player's coins, and left", () => tab.barHolder.Value == Coins && !tab.barHolder.IsVisible);
    }
}
