using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A prize on its slice. The node is in the middle of the disc, turned to its slot.</summary>
public sealed class Vexo_SpinWheelItemView : Node
{
    public Sprite itemImage { get; }

    public Vexo_SpinWheelItemView(Ui ui, Vexo_SpinWheelSO wheel, int slot)
    {
        Turn = -360f * slot / wheel.Items.Count;
        var isJackpot = wheel.IsJackpot(slot);
        itemImage = this.Put(GetItemSprite(ui, wheel, slot, size: isJackpot ? 168 : 128), 0, isJackpot ? -250 : -268);
        if (!isJackpot) this.Put(ui.Heading(RewardCell.TextOf(ui.Texts, wheel.RewardOf(slot)), 46), 0, -178);
    }

    public static Sprite GetItemSprite(Ui ui, Vexo_SpinWheelSO wheel, int slot, float size) => wheel.IsJackpot(slot)
        ? ui.Picture(wheel.JackpotItem.JackpotItemSprite, size)
        : new(ui.Art.GetPrizeSprite(wheel.RewardOf(slot))) { Size = new(size) };
}
