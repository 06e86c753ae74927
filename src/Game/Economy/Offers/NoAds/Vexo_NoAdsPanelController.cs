using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy;

/// <summary>Sells the removal of all advertisements except those that pay a reward.</summary>
public sealed class Vexo_NoAdsPanelController(GameApp app, NoAdsData data)
{
    /// <summary>Whether the offer may open by itself, because the player has just seen an advertisement.</summary>
    public bool IsAutoOpenActive { get; set; }

    public bool IsUnlocked => app.Game.MyDB.CurrentLevel >= data.UnlockLevel && app.Game.SPrefs.GetInt(DBKeys.NoAds_PurchasedKey) == 0;

    public OfferPanel Open()
    {
        var ui = app.Ui;
        IsAutoOpenActive = false;
        var panel = new OfferPanel(ui, ui.Texts["NoAds/Title"], Theme.Red, "shop/NoAds", Get) { Name = "NoAds" };
        var rewarded = ui.Ads.IsServed ? ui.Caption(ui.Texts["NoAds/Rewarded"], TypeSize.Small) : null;
        panel.SetUI(ui.Text(ui.Texts["NoAds/Text"], TypeSize.Large), rewarded);
        return ui.Open(panel);
    }

    private void Get(OfferPanel panel)
    {
        var bought = app.Buy(
            MiscEvents.none, rewards: [], isOnSale: () => IsUnlocked, mark: () => app.Game.SPrefs.SetInt(DBKeys.NoAds_PurchasedKey, 1));
        panel.Close();
        if (bought is null) return;
        app.Ui.Stage.Sound("UiGoalComplete");
        app.Ui.Toast("NoAds/Done");
    }
}
