namespace Dornapel.Game.Economy;

public sealed class StarterOfferScene : EconomyScene
{
    protected override void Build()
    {
        var offer = Plug(new StarterOfferFeature()).Offer!;
        var ends = 0;
        offer.ShowOfferPackUI(() => ends++);

        Step("get it", () => Click(Front<OfferPanel>().GetButton));
        Expect("it pays, and the callback runs", () => Coins == 650 && ends == 1);
        Step("ask for it again", () => offer.ShowOfferPackUI(() => ends++));
        Expect("nothing opens, and the callback runs at once", () => Ui.Panels.Count == 0 && ends == 2);
    }
}
