/*
 * Fills the pot to the brim with one level's coins, breaks it through the panel, and checks that
 * the player gets the whole capacity.
 */
namespace Dornapel.Game.Economy;

public sealed class SavingsFullScene : EconomyScene
{
    protected override void Build()
    {
        var bank = Plug(new SavingsFeature()).PiggyBank!;
        // Leaves room for 100 coins of 5000, so the next gain is capped there.
        bank.SetPot(4900);
        bank.IncreasePotAmount();
        Add(new PiggyBankIconHandler(Ui, bank, width: 780), 540, 1780);
        var panel = OpenFromSide<Vexo_ChefsSavingsController>(SavingsFeature.ButtonName);

        Expect("it is full", () => panel.piggyBankFillImage.Text == "FULL");
        Step("break it", () => Click(panel.MainButton));
        Expect("the coins are the player's", () => Coins == 500 + bank.GetMaxLimit() && bank.GetCurrentGoldPot() == 0 && !panel.IsOpen);
    }
}
