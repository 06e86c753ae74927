using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class WonScene : RoadScene
{
    protected override void Build()
    {
        Reach(28);
        App.Plug(new WinStreakFeature());
        Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, 6);
        Game.Rewards.Grant([new(RewardTypes.Coin, 45), new(RewardTypes.Star, 11)]);
        var popup = Ui.Open(new LevelSuccessPopup(App, level: 27, new(Stars: 3, Coins: 45)));

        Step("press Continue too soon", () => Click(popup.ContinueButton));
        Step("double the coins, with a double click", () =>
        {
            Click(popup.watchAdButtonGO);
            Click(popup.watchAdButtonGO);
        });
        Expect("they are paid once more", () => Coins == 590 && popup.IsOpen);
        Step("press Continue", () => Click(popup.ContinueButton));
        Step("wait until everything has landed", () => PassTime(1.5));
        Expect("the panel has closed", () => popup.Parent is null && Ui.ItemMover.Landed(RewardTypes.Coin) == 590);
    }
}
