using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed class SaleBoxesScene : EconomyScene
{
    protected override void Build()
    {
        RewardList Box(int number) => [new(RewardTypes.Coin, 100 * number), new((RewardTypes)number, number)];
        var menu = Ui.Open(new SaleOfferMenuScript(Ui, [Box(1), Box(2), Box(3), Box(4), Box(6), Box(7)]));

        Step("claim the first box", () => Click(menu.FirstButton));
        LetTimePass("let it come back");
        Expect("it can be claimed again, and nothing was paid", () => menu.FirstButton.IsEnabled && Coins == 500);
    }
}
