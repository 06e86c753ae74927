/*
 * Takes the panel for missing lives through two ways of refilling: an advertisement that gives one
 * life, then a purchase that fills the rest. The inbox door must exist before the panel opens,
 * because the panel looks for it only in its constructor.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy.Scenes;

public sealed class LivesScene : AppScene
{
    protected override void Build()
    {
        const int livesInInbox = 2;
        var lives = Game.HeartRefillTimer;
        var feature = App.Plug(new LivesFeature { livesRequest = () => livesInInbox });
        Ui.Ads = new InstantAds();
        Game.GameUtilities.SetLogin();
        // The panel has an inbox button only if this door exists.
        App.Doors.Lead(Door.LivesInbox, closed => closed());
        App.Plug(new ShopFeature());
        lives.SetLifeAmount(3);
        // Too short a time for a new life.
        Game.Calendar.Jump(TimeSpan.FromMinutes(11));
        var coinsBefore = Game.MyDB.GetRewardData(RewardTypes.Coin);
        // The cast holds because 3 lives are neither full nor unlimited. Otherwise the panel for
        // full lives would come back and the cast would throw.
        var panel = (MainHeartPanel)feature.OpenMainHeartPanel();

        Step("watch an advertisement", () => Click(panel.AdButton));
        Expect("one life has come", () => !panel.IsOpen && lives.GetLife == 4);
        // The first panel closed after its reward, so a new one replaces it in the variable that
        // the later steps read.
        Step("open it again", () => panel = (MainHeartPanel)feature.OpenMainHeartPanel());
        Step("double click on the refill", () =>
        {
            Click(panel.FillButton);
            // The first click has filled the lives, so AddLifes returns before it can pay again.
            Click(panel.FillButton);
        });
        Expect("all lives are back, for one price", () =>
            !panel.IsOpen && lives.IsFull && Game.MyDB.GetRewardData(RewardTypes.Coin) == coinsBefore - lives.CoinAmoutForLife);
    }
}
