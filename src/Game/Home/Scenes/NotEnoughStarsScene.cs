/*
 * Replaces the advertisements with InstantAds, watches one from the panel, and checks that the
 * player gets one star and the panel closes.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class NotEnoughStarsScene : AppScene
{
    protected override void Build()
    {
        Ui.Ads = new InstantAds();
        var panel = Ui.Open(new NotEnoughBuildPanel(App, DoNothing));

        Step("watch an advertisement", panel.WatchAds);
        Expect("the player gets one star", () => Game.MyDB.GetRewardData(RewardTypes.Star) == 1 && !panel.IsOpen);
    }
}
