/*
 * Shows the state of a PiggyBank and lets the player break it. The constructor picks the picture,
 * text and main button from the pot as it is then; Opened fills the bar and starts the pig's idle
 * motion after a short wait. BreakPiggyBank has the bank grant the coins first and only then plays
 * the show, which runs through Shatter to Close. The fields idle and isBroken keep the idle motion
 * and the breaking apart.
 */
using System.Numerics;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The panel of the chef's savings: how full the pig is, and the button that breaks it.</summary>
public sealed class Vexo_ChefsSavingsController : Dialog
{
    private static readonly Theme TealInPinkFrame = Theme.Teal with { Frame = Theme.Pink.Framed.Frame };
    private static readonly Vector2 PictureSize = new(830, 630);

    public Button InfoButton { get; }

    /// <summary>Breaks the pig if it is full, and otherwise closes the panel.</summary>
    public Button MainButton { get; }

    public ProgressBar piggyBankFillImage { get; }

    private readonly PiggyBank bank;
    private readonly Sprite pig;
    private Motion? idle;
    private bool isBroken;

    public Vexo_ChefsSavingsController(Ui ui, PiggyBank bank)
        : base(ui, ui.Texts["Savings/Title"], TealInPinkFrame, width: 940)
    {
        this.bank = bank;
        Name = "Savings";
        var picture = new Column(Gap.None) { Size = PictureSize, Fill = Colour.Of("#55d3e4"), Corner = 36, HidesOverflow = true };
        picture.Add(ui.Rays(1500, 0.45f).At(0.5f, 0.5f));
        var table = new Row(Gap.None) { Size = new(PictureSize.X, 90), Fill = Colour.Of("#eebb7c"), Border = Colour.Of("#c98f52") };
        picture.Add(table.At(0.5f, 1, 0, -42));
        pig = picture.Add(ui.Picture(PiggyBankIconHandler.PictureOf(bank), 600).At(0.5f, 1, 0, -34));
        // The pivot lies near the bottom edge, so the pig rocks and is squashed about its feet and
        // not its middle.
        pig.Pivot = new(0.5f, 0.94f);
        InfoButton = picture.Add(new Button(ui.Art["shop/Info"]) { Name = "Info", Size = new(96) }.At(1, 0, -66, 66));
        InfoButton.Pressed += PiggyBankInfoButtonClicked;

        // The words are set once, here, while the fill waits for Opened to animate it.
        piggyBankFillImage = new(Stage, 720, ProgressFill.Gold) { Words = PiggyBankIconHandler.TextOf(ui, bank) };
        var maxCoinText = new Column(-Gap.Medium, ui.Picture("shop/CoinPack2", 136), ui.Heading($"{bank.GetMaxLimit()}", TypeSize.Small));
        var isFull = bank.IsCurrentPotFull;
        MainButton = isFull ? ui.MainButton(Texts["Savings/Break"], BreakPiggyBank) : ui.MainButton(Texts["Savings/Ok"], Close, 460);
        // True only for a pot that isn't full while no levels are left; a full pot can be broken
        // even then, so isFull is tested first below.
        var isOutOfLevels = !bank.IsFullOrCanGrow;
        var explanation = isFull ? Texts["Savings/Full", bank.GetMaxLimit()]
            : isOutOfLevels ? Texts["LastLevel/Text"]
            : Texts["Savings/How", bank.AddCoinsCount];
        Content.Spacing = Gap.Small;
        Content.Put(picture, new Row(-Gap.Large, piggyBankFillImage, maxCoinText), ui.Text(explanation), MainButton);
    }

    public void PiggyBankInfoButtonClicked() => Ui.Open(
        new HelpPage(
            Ui,
            Texts["Savings/Title"],
            Theme.Teal,
            [
                (HelpPage.Board(Ui), Texts["Savings/HintWin"]),
                (Ui.Picture("shop/PiggyFilling", 340), Texts["Savings/HintFill", bank.AddCoinsCount]),
                (Ui.Picture("shop/PiggyBroken", 340), Texts["Savings/HintBreak"]),
            ],
            note: null),
        Life);

    public void BreakPiggyBank()
    {
        // Grants the full capacity and empties the pot in one purchase. From here on the bank
        // reads 0, so the show must not ask it for the amount and uses granted instead.
        var granted = bank.Break();
        if (granted is null) return;
        isBroken = true;
        // The player owns the coins already, but the counters hold them back until the panel
        // closes. Release and flight hang on Closed, not on the end of the animation, so they also
        // happen if the panel is closed early.
        var withheld = Ui.ItemMover.KeepOffCounters(granted.Rewards, Life);
        Closed += () =>
        {
            withheld.Dispose();
            Ui.ItemMover.MultipleCoinCollectAnimation(granted.Rewards.Coins, from: pig.ToSurface(pig.Size / 2), scale: 0.9f);
        };
        // The idle motion may be stopped in mid-swing, so the pig is set upright before it is
        // squashed. It is null if the break comes before the idle motion has started.
        idle?.Stop();
        pig.Turn = 0;
        MainButton.IsEnabled = false;
        Stage.Prepare(Ui.Picture("shop/PiggyBroken", 600));
        pig.Begin().ScaleTo(1.2f, 0.74f, 0.2).Then(Shatter).ScaleTo(1, 1, 0.5, AutoEase.ElasticOut).Wait(0.2).Then(Close);
    }

    protected override void Opened()
    {
        // Lets SavingsFeature report a full pot to the inbox again.
        bank.PiggyBankDataSet.Raise();
        Begin().Wait(0.35).Then(() =>
        {
            // The player can break the pig during the wait. Without this check, an idle motion
            // would start in the middle of the breaking.
            if (isBroken) return;
            piggyBankFillImage.FillTo(bank.Fill, 0.6);
            var isHeavy = bank.IsCheckPointOver;
            // A full pig shakes, whatever its weight. Otherwise the check point sets the height:
            // with the default of 3000, a pot of 3200 hops 20 high and one of 2900 hops 44.
            idle = bank.IsCurrentPotFull
                ? pig.RotateTo(2.5f, 0.05).Then().RotateTo(-2.5f, 0.09).Then().RotateTo(2, 0.09).Then().RotateTo(0, 0.05).Wait(0.7).Loop()
                : pig.Hop(isHeavy ? 20 : 44).Wait(2).Loop();
        });
    }

    /// <summary>
    /// Runs when the pig is squashed flattest. It swaps the picture on the same sprite, so the
    /// spring back to normal size that follows moves the broken pig.
    /// </summary>
    private void Shatter()
    {
        pig.Picture = Ui.Art["shop/PiggyBroken"];
        Stage.Sound("ChestOpenClip");
        var sparks = pig.Parent!.Add(new Particles(Ui.Art, Ui.Game.DiceFor("Savings")).At(0.5f, 0.55f));
        sparks.Play(RewardBursts.Flash, 0, 0);
        sparks.Play(RewardBursts.Sprinkles, 0, 0);
    }
}
