using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A large green button with what it does and what that costs. Enter doesn't press it: nobody pays by habit.</summary>
public sealed class PriceButton : TextButton
{
    /// <param name="what">Also its name.</param>
    public PriceButton(Ui ui, Words what, int coins, Action press, float width = 700)
        : base(ui.Stage, Tint.Green, Words.Join(what, "  ", Words.Icon(ui.Art["rewards/Coin"]), $" {ui.Texts.ToFormat(coins)}"), width, 160)
    {
        Name = what;
        Rest = 1;
        Costs = true;
        Pressed += press;
    }
}
