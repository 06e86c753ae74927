/*
 * Plays a turn of the endless treasure from the side button to a claim in each of two chains.
 * Every check relies on the steps before it: the coins go from 500 to 530 with the first offer,
 * and to 555 with the advertisement in the coins' chain.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

public sealed class EndlessTreasureScene : EconomyScene
{
    protected override void Build()
    {
        var treasure = Plug(new EndlessTreasureFeature()).Treasure!;
        // Starts a turn, and opens the page 35 minutes later.
        treasure.Periods.CheckEventStatus();
        Game.Calendar.Jump(TimeSpan.FromMinutes(35));
        var page = OpenFromSide<Vexo_InfinityTreasureController>(EndlessTreasureFeature.ButtonName);
        // This is the panel's own list, so after a claim cards[0] is the card that was second.
        var cards = page.GetCurrentPanelData.Controller.TreasureOfferCardHandlers;

        Step("press a locked card", () => Click(cards[3].MyOfferBtn));
        Expect("nothing is paid", () => Coins == 500);
        Step("claim the first offer", () => Click(cards[0].MyOfferBtn));
        Step("take the chest", SkipShows);
        Step("try to leave", () => Click(page.Cross));
        Expect("it is paid, and the page stays while the cards move", () => Coins == 530 && page.IsOpen);
        Step("let them move up", () => AdvanceTime(1));
        Expect("the second offer is first, and the seventh has come", () =>
            cards[0].MyCardStatus == SaleOfferCardStatus.Unlocked && cards[5].Deal == treasure.OfferAt(SidePanels.MainPanel, slot: 5));
        Step("open the coins' chain", () => Click(page.Tabs[1]));
        // Opening a tab makes a new panel, so the cards are read from the page again.
        Step("watch its advertisement", () => Click(page.GetCurrentPanelData.Controller.TreasureOfferCardHandlers[0].MyOfferBtn));
        Expect("that pays", () => Coins == 555);
    }
}
