using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class WonScene : RoadScene
{
    private const int WonCoins = 45;

    protected override void Build()
    {
        Reach(28);
        App.Plug(new WinStreakFeature());
        Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, 6);
        Game.Rewards.Grant([new(RewardTypes.Coin, WonCoins), new(RewardTypes.Star, 11)]);
        var popup = Ui.Open(new LevelSuccessPopup(App, level: 27, new(Stars: 3, Coins: WonCoins)));

        Step("press Continue too soon", () => Click(popup.ContinueButton));
        Step("double the coins, with a double click", () =>
        {
            Click(popup.watchAdButtonGO);
            Click(popup.watchAdButtonGO);
        });
        Expect("they are paid once more", () => Coins == 500 + 2 * WonCoins && popup.IsOpen);
        Step("press Continue", () => Click(popup.ContinueButton));
        Step("wait until everything has landed", () => PassTime(1.5));
        Expect("the panel has closed", () => popup.Parent is null && Ui.ItemMover.Landed(RewardTypes.Coin) == 500 + 2 * WonCoins);
    }
}
