using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Economy.Scenes;

public sealed class LivesScene : AppScene
{
    protected override void Build()
    {
        var (lives, feature) = (Game.HeartRefillTimer, App.Plug(new LivesFeature { ReceivedLives = () => 2 }));
        Ui.Ads = new InstantAds();
        Game.GameUtilities.SetLogin();
        App.Doors.Lead(Door.LivesInbox, closed => closed());
        foreach (var coins in (int[])[800, 2000]) App.Sockets.LivesOffers.Add(width => Card(width, coins));
        lives.SetLifeAmount(3);
        Game.Calendar.Jump(TimeSpan.FromMinutes(11));
        var panel = (MainHeartPanel)feature.OpenMainHeartPanel();

        Step("watch an advertisement", () => Click(panel.AdButton));
        Expect("one life has come", () => !panel.IsOpen && lives.Lives == 4);
        Step("open it again", () => panel = (MainHeartPanel)feature.OpenMainHeartPanel());
        Step("double click on the refill", () =>
        {
            Click(panel.FillButton);
            Click(panel.FillButton);
        });
        Expect("all lives are back, for one price",
            () => !panel.IsOpen && lives.IsFull && Game.MyDB.GetRewardData(RewardTypes.Coin) == 200);
    }

    private Row Card(float width, int coins) =>
        new(Gap.Large, Ui.Picture("shop/Bundle2", 220), new RewardGrid(Ui, [new(RewardTypes.Coin, coins)]))
        {
            Ground = Ui.Art[Theme.Blue.Card],
            Size = new(width, 290),
        };
}
