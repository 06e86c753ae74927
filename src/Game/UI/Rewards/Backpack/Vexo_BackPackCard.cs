/*
 * Builds both sides of a card inside one button and keeps exactly one of them visible. A press
 * runs ClickedOnCard, which squeezes the card to no width, lets TurnOver swap the sides, and
 * widens it again. The visibility of the back is the only record of which side is up. The count on
 * the front follows the player's amount by itself and recolours its badge. StartAutoOff is left to
 * the owner of the card, while every turn cancels a wait that is still running.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Shows one kind of booster, and how many of it the player has. A press turns the card over, and the back explains the booster.
/// </summary>
public sealed class Vexo_BackPackCard : Button
{
    private const double HalfTurnSeconds = 0.1;
    private const double AutoOffTime = 4;

    /// <summary>
    /// Changes in the middle of a turn, when the sides are swapped, and not at the press.
    /// </summary>
    public bool ShowsInfo => InfoBoostercard.IsVisible;

    /// <summary>
    /// True for the 0.2 s of a turn, in which further presses are ignored.
    /// </summary>
    public bool IsFlipping { get; private set; }

    public RewardTypeUIChangeHandler itemCountText { get; }

    public Label itemNameText { get; }

    private readonly Ui ui;
    private readonly Node MainBoosterCard;
    private readonly Column InfoBoostercard;
    private Motion? autoOff;

    public Vexo_BackPackCard(Ui ui, RewardTypes cardType, float width) : base(ui.Art["shop/BackpackCard"])
    {
        this.ui = ui;
        Size = new(width, 340);
        Corner = 40;
        Sound = "TabSwipeLeft";
        var name = ui.Texts[Globalvariables.boosterClaimPopupTitleTextKey + cardType];
        var picture = ui.Art.GetRewardSprite(cardType);
        MainBoosterCard = Content.Add(new Node { Size = Size });
        // The picture takes 62% of the width up to 220: a card 300 wide gets 186, one 400 wide
        // gets 220 instead of 248.
        MainBoosterCard.Add(new Sprite(picture) { Anchor = new(0.5f, 0.42f), Size = new(Math.Min(220, width * 0.62f)) });
        itemNameText = MainBoosterCard.Add(ui.Heading(name, TypeSize.Small, Theme.Orange));
        itemNameText.Anchor = new(0.5f, 1);
        itemNameText.Y = -40;
        itemNameText.SingleLineWidth = width - 36;
        MainBoosterCard.Add(new Sprite(ui.Art["shop/Info"]) { Place = new(50, 54), Size = new(48) });
        var badge = MainBoosterCard.Add(new Row(Gap.None)
        {
            Ground = ui.Art["ui/Badge"],
            Height = 76,
            MinSize = new(76, 0),
            Padding = new(Gap.Small, 0),
        });
        badge.Anchor = new(1, 0.65f);
        badge.Pivot = new(1, 0.5f);
        badge.Place = new(-20, 0);
        itemCountText = badge.Add(new RewardTypeUIChangeHandler(ui, cardType, TypeSize.Body, Theme.Red.Rim));
        itemCountText.Updated += ColourBadge;
        // The counter set its first value in its own constructor, before the handler was attached,
        // so the first colouring needs a direct call.
        ColourBadge();

        var infoCardBoosterName = ui.Text(name, TypeSize.Body);
        infoCardBoosterName.Colour = Theme.Blue.Rim;
        infoCardBoosterName.Wraps = false;
        var infoCardBoosterImage = new Sprite(picture) { Size = new(120) };
        var infoCardBoosterDiscripation = ui.Text(ui.Texts[Globalvariables.boosterClaimPopupInfoTextKey + cardType], TypeSize.Tiny);
        InfoBoostercard = Content.Add(new Column(
            Gap.Tiny, infoCardBoosterImage, infoCardBoosterName, infoCardBoosterDiscripation)
        {
            Width = width - 50,
            IsVisible = false,
        });
        Pressed += ClickedOnCard;

        void ColourBadge()
        {
            var hasAny = itemCountText.Value > 0;
            badge.Ground = ui.Art[hasAny ? "ui/Badge" : "ui/BadgeGrey"];
            itemCountText.Outline = hasAny ? Theme.Red.Rim : Tint.Grey.Rim;
        }
    }

    /// <summary>Turns the card to its front after four seconds, unless the player has turned it meanwhile.</summary>
    public void StartAutoOff()
    {
        // A repeated call starts the four seconds afresh; otherwise two waits would run side by
        // side.
        StopAutoOff();
        autoOff = Begin().Wait(AutoOffTime).Then(() =>
        {
            if (ShowsInfo) ClickedOnCard();
        });
    }

    public void StopAutoOff() => autoOff?.Stop();

    /// <summary>Turns the card over, unless it is already turning.</summary>
    private void ClickedOnCard()
    {
        // This check comes first, so an ignored press doesn't cancel the wait either.
        if (IsFlipping) return;
        StopAutoOff();
        IsFlipping = true;
        // The sides are swapped at zero width, where the change can't be seen.
        Begin().ScaleTo(0, 1.06f, HalfTurnSeconds).Then(TurnOver).ScaleTo(1, 1, HalfTurnSeconds).Then(() => IsFlipping = false);
    }

    /// <summary>
    /// The face is picked after the swap, because ShowsInfo reads the new visibility.
    /// </summary>
    private void TurnOver()
    {
        (MainBoosterCard.IsVisible, InfoBoostercard.IsVisible) = (InfoBoostercard.IsVisible, MainBoosterCard.IsVisible);
        Face = ui.Art[ShowsInfo ? "shop/BackpackCardBack" : "shop/BackpackCard"];
    }
}
