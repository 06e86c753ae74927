/*
 * Plays the panel that warns of lost progress, first with the advertisement and then with the
 * coins. The scene is its own reward provider: the panel's button calls WatchAds, and the reward
 * comes back through GiveAdWatchReward, which hides that button.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.WeeklyMenu;

public sealed class WeeklyMenuLossScene : WeeklyMenuSceneBase, IAdRewardProvider
{
    private Vexo_WeeklyMenuProgressLossUIPanel panel = null!;

    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.OutOfMove);

    public void GiveAdWatchReward() => panel.SetWatchAdState(adState: true);

    protected override void Build()
    {
        Serve(DayOfWeek.Wednesday, progress: 4);
        // Wednesday counts the bombs of the current level. The stored 4 would survive a loss, so
        // the level itself has to hold something to lose.
        for (var i = 0; i < 3; i++) App.InGameEventsHandler.PlayInfo.IncreaseData(EventGoalTarget.TNT);
        // The lambda reads the field when it is called, by which time the field is assigned.
        panel = Ui.Open(new Vexo_WeeklyMenuProgressLossUIPanel(Menu.Events, coins: 200, playOn: () => panel.Close(), ads: this));

        Step("watch", () => Click(panel.AdButton));
        Expect("there is still progress to lose, and only the coin button is left", () =>
            Vexo_WeeklyMenuProgressLossUIPanel.CanShowView(Menu.Events) && !panel.AdButton.IsVisible);
        Step("play on", () => Click(panel.CoinButton));
        Expect("the panel is closed", () => !panel.IsOpen);
    }
}
