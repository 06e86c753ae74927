/*
 * Tries an offer that pays coins for each watched advertisement and a larger sum for the fifth.
 * State gives the coins paid so far and the text of the bar.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class FreeRewardScene : UiScene
{
    protected override void Build()
    {
        var offer = new Vexo_FreeRewardWatchAdLogic(Ui, [new(RewardTypes.Coin, 10)], m_finalReward: [new(RewardTypes.Coin, 500)]);
        Add(new Column(Gap.None, offer) { Ground = Ui.Art["ui/PanelFrame"], Padding = Gap.Huge }, 540, 960);
        // Read before the first payment, so the checks don't depend on what the player already
        // owns.
        var coinsBefore = Game.MyDB.GetRewardData(RewardTypes.Coin);

        Step("press the button without an ad network", () => Click(offer.m_watchAdButton));
        Expect("a toast says so, and nothing is paid", () => Ui.CoverLayer.Children is [ToastMessage] && State() == (0, "0/5"));
        Step("watch four", () => Watch(4));
        // Four payments of 10 make 40, and 4 of 5 fill the bar to 0.8.
        Expect("each has paid a little", () => State() == (40, "4/5") && offer.ProgressImage.Value == 0.8f);
        Step("watch the fifth", () => Watch(1));
        // The final reward takes the place of the small one: 540, not 550.
        Expect("it pays much, and the count starts again", () => State() == (40 + 500, "0/5"));

        (int, string) State() => (Game.MyDB.GetRewardData(RewardTypes.Coin) - coinsBefore, offer.ProgressImage.Text);

        void Watch(int times)
        {
            // Until this line the default source, without advertisements, is in use.
            Ui.Ads = new InstantAds();
            for (var i = 0; i < times; i++) offer.WatchAds();
        }
    }
}
