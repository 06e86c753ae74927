/*
 * Shows an amount of coins and pays exactly that amount for an advertisement. WatchAds hands this
 * dialog over as the reward provider, and GiveAdWatchReward makes the payment; ShowThankYouPanel
 * reaches the same payment without an advertisement.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>Offers a few coins for a watched advertisement, as often as the player likes.</summary>
public sealed class FreePackController : Dialog, IAdRewardProvider
{
    /// <summary>
    /// Serves as the key into the texts; the number of coins takes the place of {0}.
    /// </summary>
    private const string TextString = "Watch a Recommended ad to get {0} Coin for FREE";

    public Button WatchAdButton { get; }

    private readonly GameApp app;
    private readonly int coins;

    public FreePackController(GameApp app, int coins) : base(app.Ui, app.Ui.Texts["Shop/FreePack"], Theme.Blue.Framed)
    {
        this.app = app;
        this.coins = coins;
        var ui = app.Ui;
        WatchAdButton = ui.MainButton(Texts["Watch Ad"], WatchAds, 560, "shop/WatchAd");
        var decscriptionTxt = ui.Text(Texts[TextString, coins]);
        Content.Put(
            ui.CoinCard(coins, new(400, 340)), decscriptionTxt, WatchAdButton);
    }

    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.Add100CoinsInLevelScene);

    /// <summary>Counts an advertisement as watched and pays for it, without showing one.</summary>
    public void ShowThankYouPanel()
    {
        app.Analytics.CountWatchedAd();
        GiveAdWatchReward();
    }

    public void GiveAdWatchReward()
    {
        // The coins are granted before the panel closes and the chest plays, so they don't depend
        // on the animation. Whether the panel is still open isn't asked.
        var granted = Ui.Game.Rewards.Grant([new(RewardTypes.Coin, coins)]);
        Close();
        Ui.Rewards.PlayRewardChestAnimation(granted, isVisibleWatchAd: true);
    }
}
