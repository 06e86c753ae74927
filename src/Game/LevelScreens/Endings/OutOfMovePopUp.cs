using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>No moves are left: shows how little is missing, and what going on would cost.</summary>
public sealed class OutOfMovePopUp : Dialog
{
    /// <summary>The player takes the offer. Whoever hears it takes the coins, and then closes the popup or opens the shop.</summary>
    public event Action? PlayedOn;

    /// <summary>The player has closed the popup without it.</summary>
    public event Action? GivenUp;

    public TextButton PlayOnButton { get; }

    private readonly Sprite chef;

    /// <param name="missing">What the goals still take.</param>
    /// <param name="moves">How many more moves are offered,</param>
    /// <param name="extras">with what else on the board,</param>
    /// <param name="price">and for how many coins.</param>
    /// <param name="coins">What the player has.</param>
    public OutOfMovePopUp(
        Ui ui, IReadOnlyList<(Picture Picture, int Amount)> missing, int moves, IReadOnlyList<(Picture Picture, int Amount)> extras, int price, int coins)
        : base(ui, ui.Texts["OutOfMoves/Title"], height: 940, middle: 1180)
    {
        var art = Stage.Gallery;
        chef = Add(new Sprite(art["characters/ChefWorried"]) { Place = new(540, 480), Size = new(600), Order = -1 });
        Add(new ScoreText(Stage, art["rewards/Coin"], coins) { Place = new(300, 74) });
        Body.Add(new Label(Stage.Lettering, Stage.Texts["Level/Missing"], 46) { Place = new(450, 122), Colour = Ink.Caramel });
        Body.Add(new TargetPanel(Stage, missing) { Place = new(450, 263) });

        var offer = Body.Add(Grid.Column(6));
        offer.Place = new(450, 516);
        offer.Add(new Heading(Stage.Lettering, Stage.Texts["OutOfMoves/Offer", moves], 100, Colour.Of("#175c10")) { Colour = Colour.Of("#c3f77e") });
        var row = offer.Add(Grid.Row(34));
        foreach (var (picture, amount) in extras)
        {
            var extra = row.Add(new Sprite(picture) { Size = new(136) });
            if (amount > 1) extra.Add(new Heading(Stage.Lettering, $"{amount}", 56, Ink.Cocoa) { Anchor = new(0.88f) });
        }
        PlayOnButton = Body.Add(new TextButton(Stage, Tint.Green, $"{price}", 520, 160, art["rewards/Coin"]) { Place = new(450, 776), Rest = 1 });
        PlayOnButton.Pressed += () => PlayedOn?.Invoke();
        Cross!.Pressed += () => GivenUp?.Invoke();
    }

    protected override void Opened()
    {
        Stage.Sound("OutOfMoveSpk");
        var (x, y) = (chef.X, chef.Y);
        (chef.Y, chef.IsVisible) = (y + 400, false);
        chef.Begin().Wait(0.15).Then(() => chef.IsVisible = true).MoveTo(x, y, 0.45, AutoEase.BackOut);
    }
}
