using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Offers a pack of boosters to a player who has run out of them.</summary>
public sealed class BoosterOfferFeature : IFeature
{
    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        BoosterUnlockPlayer.PlugInto(app);
    }

    /// <summary>Opens the offer. A running level is paused meanwhile.</summary>
    /// <param name="afterPurchaseAction">Called when the offer closes, if the player has bought the pack.</param>
    public NotEnoughBooster OpenNotEnoughBooster(Match3BoosterType type, Action? afterPurchaseAction = null)
    {
        var booster = Booster.Of(type) ?? throw new ArgumentException($"{type} is not for sale.", nameof(type));
        var offer = new NotEnoughBooster(app, booster) { PausesPlay = app.Scene.Kind == MyScenes.Match3Scene };
        offer.Closed += () =>
        {
            if (offer.isClaimClicked) afterPurchaseAction?.Invoke();
        };
        return app.Ui.Open(offer);
    }
}
