using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A large green button with an action and its price. Enter doesn't press it, so that nobody pays by accident.</summary>
public sealed class PriceButton : TextButton
{
    /// <param name="what">The action, which is also the name of the button.</param>
    public PriceButton(Ui ui, Words what, int coins, Action press, float width = 700)
        : base(ui.Stage, Tint.Green, Words.Join(what, "  ", Words.Icon(ui.Art["rewards/Coin"]), $" {ui.Texts.ToFormat(coins)}"), width, 160)
    {
        Name = what;
        RestSeconds = 1;
        IsCostly = true;
        Pressed += press;
    }
}
