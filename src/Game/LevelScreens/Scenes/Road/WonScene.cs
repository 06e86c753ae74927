/*
 * Plays through the panel of a won level, from a press on Continue that comes too early to the
 * landing of the rewards. The rewards are granted before the panel opens, because it only shows
 * them.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class WonScene : RoadScene
{
    private const int EarlierStars = 8;
    private const int WonStars = 3;
    private const int WonCoins = 45;

    protected override void Build()
    {
        Reach(28);
        App.Plug(new WinStreakFeature());
        Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, 6);
        Game.Rewards.Grant([new(RewardTypes.Coin, WonCoins), new(RewardTypes.Star, EarlierStars + WonStars)]);
        var popup = Ui.Open(new LevelSuccessPopup(App, level: 27, new(WonStars, WonCoins)));

        // The panel must ignore this press. If it began to collect, the doubling below would be
        // refused.
        Step("press Continue too soon", () => Click(popup.ContinueButton));
        Step("double the coins, with a double click", () =>
        {
            Click(popup.watchAdButtonGO);
            Click(popup.watchAdButtonGO);
        });
        // A new player's 500 coins and the 45 won make 545. The advertisement adds 45, so 590, and
        // the second click adds nothing.
        Expect("the won coins are paid once more", () => Coins == 500 + 2 * WonCoins && popup.IsOpen);
        Step("press Continue", () => Click(popup.ContinueButton));
        Step("wait until everything has landed", () => AdvanceTime(1.5));
        Expect("the panel has closed", () => popup.Parent is null && Ui.ItemMover.LandedAmount(RewardTypes.Coin) == 500 + 2 * WonCoins);
    }
}
