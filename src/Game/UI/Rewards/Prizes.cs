using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

public static class Prizes
{
    /// <summary>Shows a single reward as its cell, and several as a chest. A press on the chest shows what is in it.</summary>
    /// <param name="unit">See <see cref="RewardCell.Unit"/>.</param>
    public static Node Prize(
        this Ui ui, RewardList rewards, float size, RewardChestType chest = RewardChestType.BRONZE, string? unit = null)
    {
        if (rewards is [var only]) return new RewardCell(ui, only, size) { Unit = unit }.Heaped();
        var button = new BareButton(ui.Art) { Name = "Rewards", Size = new(size) };
        button.Content.Add(new Sprite(ui.Art.GetChestSpirte(chest)) { Size = new(size) });
        button.Pressed += () => ui.Rewards.OnShowPopUpInformation(rewards, button);
        return button;
    }
}
