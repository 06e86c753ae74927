using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The VIP pass: a side button, a daily chest on coming home, and now and then an offer after a lost level.</summary>
public sealed class VipPassFeature : IFeature
{
    public const string ButtonName = "VIP pass";

    /// <summary>Null if the figures of the VIP pass are invalid.</summary>
    public Vexo_VIPPassManager? Pass { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var sockets = app.Sockets;
        var clock = app.Game.Clocks.Real;
        app.Game.CloudSave.UserData.Follow(Vexo_VIPPassManager.RunningKey, texts: [Vexo_VIPPassManager.RunningKey], way: JoinWay.Grows);
        if (app.Game.Figures.Read<VipData>() is not { } data) return;
        app.Game.Days.Remember(DBKeys.VipOfferPlayerDataKey, Vexo_VIPPassManager.RunningKey);
        var pass = new Vexo_VIPPassManager(app, data);
        Pass = pass;
        // The start of the game counts as an opening, so the first offer has to wait too.
        var lastAutoOpenTime = clock.Now;
        pass.InitializeVIPOfferManager();
        app.Game.Days.OnNewDay(pass.InitializeVIPOfferManager, app.Life);
        sockets.SideButtons.Add(new(ButtonName, "shop/SideVip", State, OnButtonClick_VIPOffer) { PrefersRight = true }, SideOrder.Vip);
        sockets.HomeSteps.Add(
            new HomeStep("Vexo_VIPPassDailyAnimationPlayer", () => pass.CanCollectTodayReward, Collect), HomeStepOrder.Gift);
        sockets.HomeSteps.Add(new HomeStep("VipOffer", CanAutoOpenPurchasePopUp, OnOpenPopUp), OfferOrder.Vip);
        sockets.TesterActions.Add(new("VIP pass", "Bought a day earlier", () => pass.AddVipOfferMinutes(24 * 60)));
        sockets.TesterActions.Add(new("VIP pass", "Never bought", pass.Reset));

        SideButtonState? State() => !pass.IsOfferVisible ? null
            : pass.CanCollectTodayReward ? new() { CanCollect = true, Caption = ui.Texts["Collect"] }
            : new() { EndsAt = pass.offerPurchaseEndTime ?? EndTime.Never, Caption = ui.Texts["Vip/Title"] };

        // A player who stays at home past midnight gets the new day's chest here.
        void OnButtonClick_VIPOffer()
        {
            if (pass.CanCollectTodayReward) Collect();
            else ui.Open(new Vexo_VIPPassUIPanel(ui, pass));
        }

        void Collect(Action? then = null) => Vexo_VIPPassUIPanel.OnCheckForTodayRewardCollect(ui, pass, then);

        bool CanAutoOpenPurchasePopUp() => pass is { IsOfferVisible: true, IsVIPOfferPurchased: false }
            && app.SceneController.isLostLastLevel && clock.Now - lastAutoOpenTime >= data.AutoOpenAfterSeconds;

        void OnOpenPopUp(Action then)
        {
            lastAutoOpenTime = clock.Now;
            ui.Open(new Vexo_VIPPassUIPanel(ui, pass)).Closed += then;
        }
    }
}
