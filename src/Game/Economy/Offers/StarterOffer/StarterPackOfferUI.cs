using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>
/// Offers a few coins to players who come home, at every fifth level until they take the coins. If another offer was shown instead, this
/// one follows at a later level.
/// </summary>
public sealed class StarterPackOfferUI(GameApp app, StarterOfferData data)
{
    public const string Offer_Purchased_State_Save_Key = "StarterOfferPackPurchasedState";
    public const string Offer_Showed_Save_Key = "StarterOfferPackShowedState";

    public bool IsOfferPurchased => Prefs.GetInt(Offer_Purchased_State_Save_Key) == 1;

    public bool CanPurchaseOffer => !IsOfferPurchased;

    public bool IsOfferShown => Prefs.GetInt(GetOfferShowedSaveKey()) == 1;

    public bool CanShowOfferInCurrentLevel => Level >= FirstLevel && !IsOfferShown && CanPurchaseOffer;

    /// <summary>The first level with the offer: the one before <c>showAtLevel</c>.</summary>
    private int FirstLevel => data.ShowAtLevel - 1;

    private RewardList Rewards => [new(RewardTypes.Coin, data.DefaultCoinsToGive)];

    private int Level => app.Game.MyDB.CurrentLevel;

    private SPrefs Prefs => app.Game.SPrefs;

    /// <summary>Returns the key for the last level at which the offer was due.</summary>
    public string GetOfferShowedSaveKey()
    {
        var levelsSinceDue = Math.Max(0, Level - FirstLevel) % data.ShowAtLevelGap;
        return $"{Offer_Showed_Save_Key}{Level - levelsSinceDue}";
    }

    /// <param name="actionToCallOnPopUpClose">Called when the offer closes, or at once if the player took it earlier.</param>
    public void ShowOfferPackUI(Action? actionToCallOnPopUpClose = null)
    {
        if (IsOfferPurchased)
        {
            actionToCallOnPopUpClose?.Invoke();
            return;
        }
        Prefs.SetInt(GetOfferShowedSaveKey(), 1);
        var panel = new OfferPanel(app.Ui, PackKind.Starter, Rewards, OnOfferPurchased, app.Ui.Texts["Offer/Welcome"])
        {
            Name = "StarterOffer",
        };
        app.Ui.Open(panel).Closed += actionToCallOnPopUpClose;
    }

    private void OnOfferPurchased(OfferPanel panel)
    {
        var bought = app.Buy(MiscEvents.none, Rewards, () => CanPurchaseOffer, () => Prefs.SetInt(Offer_Purchased_State_Save_Key, 1));
        panel.Close();
        if (bought is not null) app.Ui.ItemMover.MultipleCoinCollectAnimation(data.DefaultCoinsToGive, scale: 0.9f);
    }
}
