/*
 * Runs the coin tab through one round: it slides in with a given number, receives a flying label,
 * then shows the saved balance and slides out.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

public sealed class CoinTabScene : EconomyScene
{
    protected override void Build()
    {
        var tab = Add(new SideBarTabHandler(Ui), 0, 400);
        tab.MoveIn(amountToShow: 250);

        LetTimePass("let it come");
        Expect("it shows 250", () => tab is { barHolder.Value: 250, currentBarStatus: SideBarTabHandler.BarStatus.visible });
        // The 40 is only the label's text: on landing, the tab reads the balance instead of adding
        // to 250.
        Step("send coins into it",
            () => tab.StartCoinMoveAnimation(amountToMove: 40, ItemMover.CoinSpawnPosBase, scale: 1.4f, then: () => tab.MoveOut()));
        Step("wait", () => AdvanceTime(0.5));
        Expect("it has changed to the player's own coins, and left", () => tab.barHolder.Value == Coins && !tab.barHolder.IsVisible);
    }
}
