using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>A pack that is offered once every fifteen levels.</summary>
public sealed class Vexo_SpecialOfferController(GameApp app, SpecialOfferData data)
{
    private const string LastShownAt = "specialOfferShownAtLevel";

    public bool IsDue => DueAfterLevel < app.Game.MyDB.CurrentLevel;

    /// <summary>
    /// Whether the offer hasn't been shown yet in the current fifteen levels. For a player who has missed several offers, for example on
    /// a new device, <see cref="IsDue"/> is true every time they come home.
    /// </summary>
    public bool CanShowAgain => app.Game.MyDB.CurrentLevel / data.SpecialOfferLevelGap
        > app.Game.SPrefs.GetInt(LastShownAt) / data.SpecialOfferLevelGap;

    /// <summary>The offer is due above this level, whatever the key's name says.</summary>
    private int DueAfterLevel => app.Game.SPrefs.GetInt(DBKeys.LastTimeShowedSpecialOffer);

    /// <param name="closed">Called when the offer closes, or at once if it isn't due.</param>
    public void CheckIfCanGiveSpecialOffer(Action closed)
    {
        if (!IsDue)
        {
            closed();
            return;
        }
        app.Game.SPrefs.SetInt(DBKeys.LastTimeShowedSpecialOffer, DueAfterLevel + data.SpecialOfferLevelGap);
        app.Game.SPrefs.SetInt(LastShownAt, app.Game.MyDB.CurrentLevel);
        OpenSpecialOfferPopup().Closed += closed;
    }

    public OfferPanel OpenSpecialOfferPopup()
    {
        var ui = app.Ui;
        var rewards = data.Rewards;
        var theme = Theme.Red with { Frame = Theme.Orange.Framed.Frame };
        var spawnedPanel = new OfferPanel(ui, ui.Texts["Offer/Special"], theme, "shop/SpecialSale", Get) { Name = "SpecialOffer" };
        spawnedPanel.SetUI(new Row(
            Gap.Small,
            rewards.Coins == 0 ? null : ui.CoinCard(rewards.Coins, new(340, 380)),
            ui.ItemCards(rewards.WithoutCoins, new(234, 182), perLine: 2)));
        return ui.Open(spawnedPanel);

        void Get(OfferPanel offer) => offer.Deliver(app.Buy(MiscEvents.Special_offer, rewards));
    }
}
