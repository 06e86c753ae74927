using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>A pack of boosters for whoever presses one and has none.</summary>
public sealed class BoosterOfferFeature : IFeature
{
    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        BoosterUnlockPlayer.PlugInto(app);
    }

    /// <summary>A level stands still meanwhile.</summary>
    /// <param name="afterPurchaseAction">Called when the offer has closed, if it was taken.</param>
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
