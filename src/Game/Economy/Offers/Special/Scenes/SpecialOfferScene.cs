namespace Dornapel.Game.Economy;

public sealed class SpecialOfferScene : EconomyScene
{
    protected override void Build()
    {
        var panel = Plug(new SpecialOfferFeature()).Offer!.OpenSpecialOfferPopup();

        Step("get it", () => Click(panel.GetButton));
        Expect("it is paid, and the cart takes the offer's place", () => Coins == 3500 && !panel.IsOpen);
    }
}
