/*
 * Builds a dialog with the booster's picture, pack size, description and price, and tries the
 * purchase when the button is pressed. A successful purchase closes the dialog and then raises
 * Bought; a failed one leaves it open for another try.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The player wants a booster and has none: shows what it does, and sells a pack of them.</summary>
public sealed class NotEnoughBooster : Dialog
{
    /// <summary>The player has them.</summary>
    public event Action? Bought;

    public TextButton BuyButton { get; }

    public NotEnoughBooster(Ui ui, GameRoot game, Match3BoosterType type)
        : base(ui, ui.Texts[$"BoosterType.title.{type}"])
    {
        var art = Stage.Gallery;
        Add(new RewardCounter(ui, RewardTypes.Coin) { Place = new(300, 74) });
        var picture = ui.Picture($"rewards/{type}", 300);
        picture.Add(ui.Heading($"{BoosterPacks.Size}", TypeSize.Huge)).Anchor = new(0.92f, 0.86f);
        BuyButton = new(Stage, Tint.Green, $"{Booster.Of(type)!.Price}", 520, 160, art["rewards/Coin"]) { Rest = 1 };
        Content.Put(picture, ui.Caption(Texts[$"BoosterType.info.{type}"], TypeSize.Large), BuyButton);
        BuyButton.Pressed += () =>
        {
            // Buy does the purchase itself and reports whether it succeeded. On false, the button
            // only shakes and Bought isn't raised.
            if (!new BoosterPacks(game.MyDB, game.SPrefs).Buy(type))
            {
                BuyButton.Begin().Shake(14, 0.35);
                return;
            }
            // Close comes first, so listeners to Bought run after the dialog has been told to
            // close.
            Close();
            Bought?.Invoke();
        };
    }
}
