/*
 * Mirrors a coin counter as a picture with a number. Each Increased event rewrites the number,
 * makes the pile jump and plays a sound, until the node's life ends.
 */
using System.Globalization;
using Dornapel.Game.Levels;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the coins that the player gets for this level. The pile jumps when another coin arrives.</summary>
public sealed class CoinItemBaseView : Node
{
    private readonly CoinCounter coins;
    private readonly Sprite pile;
    private readonly Heading amount;

    public CoinItemBaseView(Stage stage, CoinCounter coins)
    {
        this.coins = coins;
        Size = new(150);
        // Reads Size, so that must be set first: 150 puts the pile at 75, 75.
        pile = Add(new Sprite(stage.Gallery["rewards/CoinBunch"]) { Size = Size, Place = Size / 2 });
        amount = Add(new Heading(stage.Lettering, "", 64, Colour.Of("#8f4a00")) { Place = new(75, 138) });
        coins.Increased += AnimateIncrease;
        Life.AtEnd(() => coins.Increased -= AnimateIncrease);
        UpdateItemView();

        void AnimateIncrease(int _)
        {
            // Ignores the event's argument and reads the total from the counter, so the text can't
            // drift from it.
            UpdateItemView();
            pile.Grow(1.2f, 0.06).Then().Shrink(1, 0.16, AutoEase.BackOut);
            stage.Sound("CollectingCoins");
        }
    }

    private void UpdateItemView() => amount.Text = coins.Amount.ToString(CultureInfo.InvariantCulture);
}
