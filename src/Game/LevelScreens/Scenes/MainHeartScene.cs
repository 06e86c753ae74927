/*
 * Opens the panel for a player without lives and checks both ways out of it: waiting until a life
 * comes back, and paying to fill up all lives.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class MainHeartScene : UiScene
{
    protected override void Build()
    {
        var game = Game;
        // TakeLife returns false once there is none left to take, which ends the loop.
        while (game.HeartRefillTimer.TakeLife()) { }
        var panel = Open();

        Step("wait for a life", () => game.Calendar.Jump(TimeSpan.FromMinutes(29)));
        Expect("the way is free", () => panel.Parent is null && game.HeartRefillTimer.Lives == 1);
        Step("lose it", () =>
        {
            // Takes the life that the wait has brought, so the new panel again opens at zero
            // lives.
            game.HeartRefillTimer.TakeLife();
            panel = Open();
        });
        Step("double click on the offer", () =>
        {
            Click(panel.FillButton);
            Click(panel.FillButton);
        });
        // The 200 coins are what one purchase leaves. A second payment by the double click would
        // change the sum.
        Expect("all lives are back, for one price", () => panel.Parent is null && game.HeartRefillTimer.IsFull && Coins() == 200);

        int Coins() => game.MyDB.GetRewardData(RewardTypes.Coin);

        MainHeartPanel Open()
        {
            var opened = new MainHeartPanel(Ui, game.HeartRefillTimer);
            Ui.Open(opened);
            return opened;
        }
    }
}
