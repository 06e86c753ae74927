/*
 * Builds the whole offer in its constructor: a countdown, the name, six perks and the button. The
 * button hands over to the screens and doesn't close the panel itself; that happens when the pass
 * reports a change of state. The cross is a separate way out, with its own callback.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>Lists what the golden track brings, with the button that activates it.</summary>
public sealed class Vexo_VerirEduzPurchaseUIPanel : Dialog
{
    private const float PerkSize = 140;

    public Button iapButton { get; }

    private readonly Sprite top;
    /// <summary>
    /// Kept so that InAnimation can let the perks appear one by one.
    /// </summary>
    private readonly Row perks;

    /// <param name="OnclickClose">Called when the player closes the panel with its cross.</param>
    public Vexo_VerirEduzPurchaseUIPanel(SeasonPassScreens screens, Action? OnclickClose) : base(screens.Ui, screens.Name, width: 940)
    {
        var pass = screens.Pass;
        var info = screens.CurrentPassData.passRewardData;
        Name = "SeasonPassBuy";
        top = SetFigure("season/TopSeasonPassBuy");
        var name = Ui.Heading(screens.Name, TypeSize.Large, Theme.Gold);
        name.Colour = Ink.Gold;
        var bannerText = Ui.Text(Texts["Pass/Banner"], TypeSize.Body - 2);

        var heart = Ui.Picture("rewards/Life", PerkSize);
        var maxLivesCountText = Ui.Heading($"{info.passPurchaseMaxLifeCount}", TypeSize.Large, Theme.Red);
        heart.Add(maxLivesCountText).At(0.5f, 0.46f);
        var face = Ui.Picture("people/Avatar1", PerkSize);
        var frameBadge = Ui.Picture(screens.CurrentPassData.frameObjectIcon, PerkSize);
        face.Add(frameBadge).At(0.5f, 0.5f);
        // What the buyer gets at once, apart from the rewards on the track.
        var gift = info.passPurchaseSelfRewardsData;
        perks = new(
            Gap.Medium - 4,
            Perk(Ui.Picture("season/PassGiftBox", PerkSize), "Pass/Perk/Rewards"),
            Perk(Ui.Picture("season/BonusBank", PerkSize), "Pass/Bank"),
            Perk(heart, "Pass/Perk/Lives"),
            Perk(face, "Pass/Perk/Frame"),
            Perk(Ui.Prize(gift, PerkSize), gift is [(RewardTypes.Unlimited_Life, _)] ? "Pass/Perk/Unlimited" : "Pass/Perk/Welcome"),
            Perk(Ui.Picture("rewards/GiftBox", PerkSize), "Pass/Perk/Team"))
        {
            // Six perks make two lines of three.
            MaxPerLine = 3,
        };

        iapButton = Ui.MainButton(Texts["Pass/Activate"], screens.OnSeasonPassPurchaseSuccessfull, 560);
        iapButton.Add(new ImageShineController(Ui, iapButton.Size, corner: 76));
        // The countdown asks for the end through a function, so it isn't tied to the value from
        // when the panel was built. The caption appears only while the pass waits for levels.
        Content.Put(
            new CountdownChip(Ui, () => pass.EndsAt, ChipLook.Dark), new Column(0, name, bannerText),
            perks, pass.IsWaitingForLevels ? Ui.Caption(Texts["LastLevel/Text"]) : null, iapButton);
        // Attached to the cross alone, so a close that the pass itself causes doesn't run the
        // callback. With null, nothing is added.
        Cross!.Pressed += OnclickClose;

        // Closes after the purchase, and at the end of the month: players must not buy a different pass from the one that they were shown.
        pass.onSeasonPassStateChanged.Listen(Close, Life);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        // Each perk starts 0.08 seconds after the one before: the first at 0.15, the sixth at 0.15
        // + 5 × 0.08 = 0.55.
        foreach (var (i, perk) in perks.Children.Index()) OfferPieces.PopIn([perk], wait: 0.15 + i * 0.08);
        // The figure at the top rocks gently to and fro for as long as the panel is open.
        top.Begin().RotateTo(1, 1.6, AutoEase.SineInOut).Then().RotateTo(-1, 1.6, AutoEase.SineInOut).Loop();
    }

    private Column Perk(Node picture, string text)
    {
        // Kept to one line, because the tile has a fixed size and a second line would take room
        // from the picture.
        var words = Ui.Text(Texts[text], TypeSize.Tiny + 2);
        words.Wraps = false;
        return new(0, picture, words) { Ground = Ui.Art["season/PassCellGold"], Size = new(254, 236), Padding = new(20, 0, 20, Gap.Tiny) };
    }
}
