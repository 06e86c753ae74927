using Dornapel.Game.Foundation;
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

    /// <param name="missing">What the goals still take.</param>
    /// <param name="moves">How many more moves are offered,</param>
    /// <param name="extras">with what else on the board,</param>
    /// <param name="price">and for how many coins.</param>
    public OutOfMovePopUp(
        Ui ui, IReadOnlyList<(Picture Picture, int Amount)> missing, int moves, IReadOnlyList<(Picture Picture, int Amount)> extras, int price)
        : base(ui, ui.Texts["OutOfMoves/Title"])
    {
        var art = Stage.Gallery;
        SetFigure("characters/ChefWorried", 600, hidden: 70);
        Add(new RewardCounter(ui, RewardTypes.Coin) { Place = new(300, 74) });
        var offer = ui.Heading(Texts["OutOfMoves/Offer", moves].In(Colour.Of("#c3f77e")), TypeSize.Huge, Theme.Green);
        var row = new Row(Gap.Medium) { IsVisible = extras.Count > 0 };
        foreach (var (picture, amount) in extras)
        {
            var extra = row.Add(new Sprite(picture) { Size = new(136) });
            if (amount > 1) extra.Add(ui.Heading($"{amount}")).Anchor = new(0.88f);
        }
        PlayOnButton = new(Stage, Tint.Green, $"{price}", 520, 160, art["rewards/Coin"]) { Rest = 1 };
        Content.Put(
            new Column(Gap.Small, ui.Caption(Texts["Level/Missing"]), new TargetPanel(Stage, missing)),
            new Column(0, offer, row),
            PlayOnButton);
        PlayOnButton.Pressed += () => PlayedOn?.Invoke();
        Cross!.Pressed += () => GivenUp?.Invoke();
    }

    protected override void Opened() => Stage.Sound("OutOfMoveSpk");
}
