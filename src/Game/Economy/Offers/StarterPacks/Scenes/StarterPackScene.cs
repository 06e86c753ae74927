/*
 * Walks through the rotation of the starter packs: buying the first pack moves the offer on, and
 * so does letting the time of the second run out.
 */
namespace Dornapel.Game.Economy;

public sealed class StarterPackScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new StarterPackFeature()).Packs!.ChooseStarterPackOffer();
        var timeSinceOffer = TimeSpan.FromSeconds(27);
        Game.Calendar.Jump(timeSinceOffer);
        var panel = OpenFromSide<OfferPanel>(StarterPackFeature.ButtonName);

        Step("get it", () => Click(panel.GetButton));
        Step("let the cart leave", SkipShows);
        Expect("the pack is granted, and its panel stays open",
            () => Coins == 500 + 1500 && Shown() == StarterPackOptions.StarterPack_Combo);
        Step("close it, and look again", () =>
        {
            // The purchase has already chosen the next pack, but an open panel keeps the pack it
            // was built with, so only a new panel can show the next one.
            panel.Close();
            OpenFromSide<OfferPanel>(StarterPackFeature.ButtonName);
        });
        Expect("the next pack is offered", () => Shown() == StarterPackOptions.Premium_StarterPack_Combo);
        // When the countdown ends, the open panel closes itself and its callback opens a panel for
        // the next pack, so no click is needed here.
        Step("let its time run out", () => Game.Calendar.Jump(TimeSpan.FromMinutes(15)));
        Expect("the third pack is offered", () => Shown() == StarterPackOptions.Exclusive_StarterPack_Combo);
    }

    private StarterPackOptions Shown() => Front<Vexo_CommonOfferPackPanelController>().currentOpenPack.Id;
}
