/*
 * Opens the special offer directly, without its level conditions, and expects a purchase to add
 * 3000 coins to the 500 at the start.
 */
namespace Dornapel.Game.Economy;

public sealed class SpecialOfferScene : EconomyScene
{
    protected override void Build()
    {
        var panel = Plug(new SpecialOfferFeature()).Offer!.OpenSpecialOfferPopup();

        Step("get it", () => Click(panel.GetButton));
        Expect("its coins are paid, and the panel has closed", () => Coins == 500 + 3000 && !panel.IsOpen);
    }
}
