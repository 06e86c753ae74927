using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The offer of a game without advertisements: a side button, and a step on coming home after one was shown.</summary>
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

        SideButtonState? UpdateButton() => offer.IsUnlocked && app.Ads.ShowsUnasked
            ? new() { Caption = app.Ui.Texts["NoAds/Title"] } : null;

        // Once in a run is enough.
        void Ask(Action over)
        {
            hasAsked = true;
            offer.Open().Closed += over;
        }
    }
}
