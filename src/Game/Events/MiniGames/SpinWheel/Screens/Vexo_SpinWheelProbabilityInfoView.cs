/*
 * Lists the slots of a wheel in order, each with its number, picture, name, amount and chance. The
 * position of a chance in wheel.Chances() also selects the slot's reward and name, so the chances
 * must be in the order of wheel.Items.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>How often each slot of a wheel is won.</summary>
public sealed class Vexo_SpinWheelProbabilityInfoView : Dialog
{
    public Vexo_SpinWheelProbabilityInfoView(Ui ui, Vexo_SpinWheelSO wheel) : base(ui, ui.Texts[wheel.HeaderString], Theme.Purple)
    {
        Content.Spacing = Gap.Tiny;
        foreach (var (slot, chance) in wheel.Chances().Index())
        {
            var indexText = ui.Caption($"{slot + 1}", TypeSize.Small);
            var itemAmountText = ui.Caption(RewardCell.TextOf(ui.Texts, wheel.RewardOf(slot)), 40);
            var itemName = ui.Text(Texts[wheel.Items[slot].ItemName], 40, Align.Left);
            itemName.FillsWidth = true;
            itemName.Wraps = false;
            // A chance is a fraction of 1 and is shown with one or two decimals: 0.125 becomes
            // 12.5 and 0.05 becomes 5.0.
            var itemProbabilityText = ui.Text(Words.Join(ui.Texts.ToFormat(chance * 100, "0.0#"), "%"), 40, Align.Right);
            itemProbabilityText.Width = 150;
            var row = Content.Add(ui.Inset(indexText,
                Vexo_SpinWheelItemView.GetItemSprite(ui, wheel, slot, 92), itemName,
                itemAmountText, itemProbabilityText));
            row.Spacing = Gap.Small;
        }
    }
}
