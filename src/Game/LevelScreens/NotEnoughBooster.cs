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
        : base(ui, ui.Texts[$"BoosterType.title.{type}"], height: 850)
    {
        var art = Stage.Gallery;
        Add(new ScoreText(Stage, art["rewards/Coin"], game.MyDB.GetRewardData(RewardTypes.Coin)) { Place = new(300, 74) });
        var picture = Body.Add(new Sprite(art[$"rewards/{type}"]) { Place = new(450, 270), Size = new(300) });
        picture.Add(new Heading(Stage.Lettering, $"{BoosterPacks.Size}", 100, Ink.Cocoa) { Anchor = new(0.92f, 0.86f) });
        Body.Add(new Label(Stage.Lettering, Stage.Texts[$"BoosterType.info.{type}"], 52) { Place = new(450, 500), Room = new(740, 150), Colour = Ink.Caramel });
        BuyButton = Body.Add(new TextButton(Stage, Tint.Green, $"{Booster.Of(type)!.Price}", 520, 160, art["rewards/Coin"]) { Place = new(450, 694), Rest = 1 });
        BuyButton.Pressed += () =>
        {
            if (!new BoosterPacks(game.MyDB, game.SPrefs).Buy(type))
            {
                BuyButton.Begin().Shake(14, 0.35);
                return;
            }
            Close();
            Bought?.Invoke();
        };
    }
}
