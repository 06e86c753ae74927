/*
 * Opens the panel on a partly filled pot, and checks its text and that the help page leaves the
 * panel open beneath it.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

public sealed class SavingsScene : EconomyScene
{
    protected override void Build()
    {
        Plug(new SavingsFeature()).PiggyBank!.SetPot(3200);
        var panel = OpenFromSide<Vexo_ChefsSavingsController>(SavingsFeature.ButtonName);

        Expect("the panel says how full the piggy bank is", () => panel.piggyBankFillImage.Text == "3200/5000");
        Step("ask how the piggy bank works", () => Click(panel.InfoButton));
        Expect("the help lies over the panel", () => Ui.Panels[^1] is HelpPage && panel.IsOpen);
    }
}
