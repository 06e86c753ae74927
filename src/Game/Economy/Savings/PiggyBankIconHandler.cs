/*
 * Shows a PiggyBank as a picture and a bar, with texts that are read once, when the row is built.
 * It relies on LastAdded still holding the gain of the level just ended. PictureOf and TextOf are
 * static because the savings panel uses them too, so that row and panel describe the pot alike.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The pig, and a bar that shows how full it is. On the won panel, the bar fills up by the coins that the level added.</summary>
public sealed class PiggyBankIconHandler : Row
{
    public ProgressBar Bar { get; }

    public PiggyBankIconHandler(Ui ui, PiggyBank bank, float width) : base(Gap.Small)
    {
        Name = "Savings";
        Width = width;
        Ground = ui.Art["ui/PanelInset"];
        Padding = new(Gap.Medium, Gap.Tiny);
        Clock = ui.Stage.Clocks.Real;
        IsVisible = bank.IsUnlocked;
        var piggyBankIcon = ui.Picture(PictureOf(bank), 130);
        Bar = new(ui.Stage, width - 220, ProgressFill.Gold) { Words = TextOf(ui, bank) };
        // The pot already holds the gain, so the bar starts where it stood before the level. With
        // 5000 of 5000 coins, 100 of them new, it starts at 1 - 0.02 = 0.98, and FillUp takes it
        // to 1.
        Bar.Value = bank.Fill - bank.LastAdded / (float)bank.GetMaxLimit();
        var words = bank.LastAdded > 0 ? ui.Texts["Savings/Added", bank.LastAdded] : ui.Texts["Savings/Title"];
        Put(piggyBankIcon, new Column(Gap.None, ui.Caption(words, TypeSize.Small), Bar));
        if (bank.LastAdded > 0) Clock.After(0.8, FillUp, Life);

        void FillUp() => Bar.FillTo(bank.Fill, 0.5).Then(() =>
        {
            ui.Stage.Sound("PiggiBankDropCome");
            piggyBankIcon.DoClickAnimation();
        });
    }

    internal static string PictureOf(PiggyBank bank) => bank.IsCurrentPotFull ? "shop/PiggyFull"
        : bank.GetCurrentGoldPot() > 0 ? "shop/PiggyFilling"
        : "shop/PiggyEmpty";

    internal static Words TextOf(Ui ui, PiggyBank bank) => bank.IsCurrentPotFull
        ? ui.Texts["FULL"]
        : ui.Texts["Savings/Amount", ("pot", $"{bank.GetCurrentGoldPot()}"), ("capacity", $"{bank.GetMaxLimit()}")];
}
