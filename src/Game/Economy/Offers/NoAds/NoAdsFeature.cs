using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Sells a game without advertisements: by a side button, and by an offer on coming home after an advertisement.</summary>
public sealed class NoAdsFeature : IFeature
{
    public const string ButtonName = "No ads";

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<NoAdsData>() is not { } data) return;
        var offer = new Vexo_NoAdsPanelController(app, data);
        var hasAsked = false;
        app.Ads.Interstitials.Closed.Listen(() => offer.IsAutoOpenActive = true, app.Life);
        app.Sockets.SideButtons.Add(
            new(ButtonName, "shop/SideNoAds", UpdateButton, () => offer.Open()), SideOrder.NoAds);
        app.Sockets.HomeSteps.Add(
            new HomeStep("NoAdsOffer", () => offer is { IsUnlocked: true, IsAutoOpenActive: true } && !hasAsked, Ask), OfferOrder.NoAds);
        app.Sockets.TesterActions.Add(new("Offers", "Bring the ads back", () => app.Game.SPrefs.SetInt(DBKeys.NoAds_PurchasedKey, 0)));

        SideButtonState? UpdateButton() => offer.IsUnlocked && app.Ads.HasUnrequestedAds
            ? new() { Caption = app.Ui.Texts["NoAds/Title"] } : null;

        // The offer opens by itself only once in each run of the game.
        void Ask(Action closed)
        {
            hasAsked = true;
            offer.Open().Closed += closed;
        }
    }
}
