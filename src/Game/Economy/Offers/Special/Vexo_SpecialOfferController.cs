using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>A pack that is offered once for every fifteen levels that the player has behind him.</summary>
public sealed class Vexo_SpecialOfferController(GameApp app, SpecialOfferData data)
{
    public bool IsDue => SpentUpTo < app.Game.MyDB.CurrentLevel;

    /// <summary>
    /// The player comes home from the win that has brought him to a level with an offer. Whoever has skipped some, as on a new device,
    /// would otherwise meet them one after the other.
    /// </summary>
    public bool IsMoment => app.SceneController is { isWonLastLevel: true, CameFrom: MyScenes.Match3Scene }
        && (app.Game.MyDB.CurrentLevel - SpentUpTo - 1) % data.SpecialOfferLevelGap == 0;

    private int SpentUpTo => app.Game.SPrefs.GetInt(DBKeys.LastTimeShowedSpecialOffer);

    /// <param name="closed">Runs at once when the offer is not due.</param>
    public void CheckIfCanGiveSpecialOffer(Action closed)
    {
        if (!IsDue)
        {
            closed();
            return;
        }
        app.Game.SPrefs.SetInt(DBKeys.LastTimeShowedSpecialOffer, SpentUpTo + data.SpecialOfferLevelGap);
        OpenSpecialOfferPopup().Closed += closed;
    }

    public OfferPanel OpenSpecialOfferPopup()
    {
        var (ui, rewards) = (app.Ui, data.Rewards);
        var theme = Theme.Red with { Frame = Theme.Orange.Framed.Frame };
        var spawnedPanel = new OfferPanel(ui, ui.Texts["Offer/Special"], theme, "shop/SpecialSale", Get) { Name = "SpecialOffer" };
        spawnedPanel.SetUI(new Row(
            Gap.Small,
            rewards.Coins == 0 ? null : ui.CoinCard(rewards.Coins, new(340, 380)),
            ui.ItemCards(rewards.Goods, new(234, 182), perLine: 2)));
        return ui.Open(spawnedPanel);

        void Get(OfferPanel offer) => offer.Deliver(app.Buy(MiscEvents.Special_offer, rewards));
    }
}
