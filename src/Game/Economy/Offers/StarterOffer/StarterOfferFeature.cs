using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

/// <summary>The starter offer, which opens when the player comes home.</summary>
public sealed class StarterOfferFeature : IFeature
{
    /// <summary>Null if the figures of the starter offer are invalid.</summary>
    public StarterPackOfferUI? Offer { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<StarterOfferData>() is not { } data) return;
        var offer = new StarterPackOfferUI(app, data);
        Offer = offer;
        app.Sockets.HomeSteps.Add(
            new HomeStep("StarterOffer", () => offer.CanShowOfferInCurrentLevel, offer.ShowOfferPackUI), OfferOrder.StarterOffer);
        app.Sockets.TesterActions.Add(new("Offers", "Open the starter offer", () => offer.ShowOfferPackUI()));
    }
}
