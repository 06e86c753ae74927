/*
 * Plugs the shop into the game: it registers the record of taken packs, reads the packs, and leads
 * the shop's door to a function that opens the page. The door, the fallback for a failed
 * advertisement and a tester action share that function, so an open shop is reused.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>The shop, behind <see cref="Door.Shop"/>, and its cards under the lives panel.</summary>
public sealed class ShopFeature : IFeature
{
    private const float CardHeightUnderLives = 370;

    /// <summary>Null while the shop is closed.</summary>
    public ShopController? Shop => shop is { IsOpen: true } ? shop : null;

    private ShopController? shop;
    /// <summary>
    /// Null until PlugInto has read the packs; without them, ShowShopOnAdFail does nothing.
    /// </summary>
    private Func<ShopController>? OpenShopTab;

    /// <summary>Opens the shop in place of an offer whose advertisement can't be shown.</summary>
    public void ShowShopOnAdFail() => OpenShopTab?.Invoke();

    public void PlugInto(GameApp app)
    {
        app.Game.CloudSave.UserData.Follow(PackCooldowns.Key, texts: [PackCooldowns.Key], way: JoinWay.Grows);
        app.Game.Days.Remember(PackCooldowns.Key);
        app.Sockets.TesterActions.Add(new("Shop", "Put all packs on sale again", () => app.Game.SPrefs.DeleteKey(PackCooldowns.Key)));
        // Without data there is no door, no offer under the lives panel and no signal at the end,
        // but the record of taken packs is already registered.
        if (app.Game.Figures.Read<ShopData>() is not { } data) return;
        OpenShopTab = () =>
        {
            if (Shop is { } openShop) return openShop;
            shop = app.Ui.Open(new ShopController(app, data) { PausesPlay = app.Scene.Kind == MyScenes.Match3Scene });
            return shop;
        };
        // If the shop is already open, the handler joins the others on that same page.
        app.Doors.Lead(Door.Shop, closed => OpenShopTab().Closed += closed);
        app.Sockets.TesterActions.Add(
            new("Shop", "Be thanked for an ad", () => app.Ui.Open(new FreePackController(app, data.CoinsForAd)).ShowThankYouPanel()));
        app.Sockets.TesterActions.Add(new("Shop", "Open it for an ad that has failed", ShowShopOnAdFail));
        foreach (var pack in data.Bundles.Where(pack => pack.UnderLives))
        {
            // A new card is built for each call, in the width that the caller gives.
            app.Sockets.LivesOffers.Add(width =>
            {
                var card = PackCard.Bundle(app, pack, width, CardHeightUnderLives);
                card.StickerStatus(isShown: false);
                return card;
            });
        }
        // The signal waits until all features can listen.
        app.Game.Clocks.Real.After(0, app.Game.Vexo_GameDelegates.RaiseOnShopControllerInitializationFinish, app.Life);
    }
}
