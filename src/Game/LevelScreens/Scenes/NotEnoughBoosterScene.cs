/*
 * Offers a pack of a booster that has run out, and checks the price from both sides: 399 coins buy
 * nothing, while 400 buy three pieces.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class NotEnoughBoosterScene : UiScene
{
    protected override void Build()
    {
        var game = Game;
        game.MyDB.SaveRewardData(RewardTypes.Coin, 399);
        var offer = new NotEnoughBooster(Ui, game, Match3BoosterType.TapBreaker);
        Ui.Open(offer);

        Step("buy with one coin too few", () => Click(offer.BuyButton));
        Expect("nothing is bought", () => (Coins(), Mallets()) == (399, 0));
        // The first click spends all 400 coins, so the balance must end at exactly 0 and the stock
        // at 3 in spite of the second click.
        Step("buy with just enough, by a double click", () =>
        {
            game.MyDB.SaveRewardData(RewardTypes.Coin, 400);
            Click(offer.BuyButton);
            Click(offer.BuyButton);
        });
        Expect("there is one pack, and the offer is gone", () => (Coins(), Mallets()) == (0, 3) && offer.Parent is null);

        // Both helpers read the player's data anew at each check, so they see what the clicks have
        // changed.
        int Coins() => game.MyDB.GetRewardData(RewardTypes.Coin);
        int Mallets() => game.MyDB.GetRewardData(RewardTypes.TapBreaker);
    }
}
