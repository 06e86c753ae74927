/*
 * Buys the starter offer and checks that it pays 150 coins and runs the close callback once.
 * Asking again must open nothing but still run the callback, so that whoever waits for it can go
 * on.
 */
namespace Dornapel.Game.Economy;

public sealed class StarterOfferScene : EconomyScene
{
    protected override void Build()
    {
        var offer = Plug(new StarterOfferFeature()).Offer!;
        var calls = 0;
        offer.ShowOfferPackUI(() => calls++);

        Step("get it", () => Click(Front<OfferPanel>().GetButton));
        Expect("it pays, and the callback runs", () => Coins == 500 + 150 && calls == 1);
        Step("ask for it again", () => offer.ShowOfferPackUI(() => calls++));
        Expect("nothing opens, and the callback runs at once", () => Ui.Panels.Count == 0 && calls == 2);
    }
}
