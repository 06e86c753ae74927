/*
 * Reads the figures of the special offer and, if they are valid, adds its controller to the steps
 * that run when the player comes home. Two tester actions open the offer and the sale boxes at
 * once, without the level conditions.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>The special offer, which opens when the player comes home.</summary>
public sealed class SpecialOfferFeature : IFeature
{
    /// <summary>Null if the figures of the special offer are invalid.</summary>
    public Vexo_SpecialOfferController? Offer { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<SpecialOfferData>() is not { } data) return;
        var offer = new Vexo_SpecialOfferController(app, data);
        Offer = offer;
        // Each showing raises the due level by only one gap, so IsDue can stay true. With a gap of
        // 15, nothing stored and level 47, the first showing stores 15, still below 47;
        // CanShowAgain then stops a second one, because 47 / 15 is no longer above the stored 47 /
        // 15.
        app.Sockets.HomeSteps.Add(
            new HomeStep("SpecialOffer", () => offer.IsDue && offer.CanShowAgain, offer.CheckIfCanGiveSpecialOffer),
            OfferOrder.SpecialOffer);
        app.Sockets.TesterActions.Add(new("Offers", "Open the special offer", () => offer.OpenSpecialOfferPopup()));
        app.Sockets.TesterActions.Add(new(TesterAction.Screens, "Sale boxes", OpenSaleBoxes));

        void OpenSaleBoxes()
        {
            var boxes = Enumerable.Range(1, 6).Select(box =>
                RewardList.Of(new(RewardTypes.Coin, 500 * box), new(RewardTypes.TapBreaker, box)));
            app.Ui.Open(new SaleOfferMenuScript(app.Ui, [.. boxes]));
        }
    }
}
