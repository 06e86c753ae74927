/*
 * Clicks the button of a three-star card, checks the payment and the button's return, then reports
 * that no advertisement loaded and expects the button to go.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App.Scenes;

public sealed class WatchAdTabScene : UiScene
{
    protected override void Build()
    {
        Ui.Ads = new InstantAds();
        var tab = new WatchAdTab(Ui, reqBuild: 3);
        Add(new RewardCounter(Ui, RewardTypes.Star, 260), 860, 90);
        Add(new Column(Gap.None, tab) { Ground = Ui.Art["ui/PanelFrame"], Padding = Gap.Huge, Width = 900 }, 540, 960);
        // The later check compares against this balance, so stars already owned don't matter.
        var before = Game.MyDB.GetRewardData(RewardTypes.Star);

        Step("watch", () => Click(tab.AdButton));
        Expect("three stars are paid", () => Game.MyDB.GetRewardData(RewardTypes.Star) == before + 3);
        // The reward disables the button for 3 × (0.25 − 0.13 × 0.3) = 0.633 seconds, so two
        // seconds are enough.
        Step("let them land", () => AdvanceTime(2));
        Expect("the button is back", () => tab.AdButton.IsEnabled);
        Step("no advertisement comes", () => Game.Vexo_GameDelegates.Raise_OnRewardedAdLoaded(false));
        Expect("the button disappears", () => !tab.AdButton.IsVisible);
    }
}
