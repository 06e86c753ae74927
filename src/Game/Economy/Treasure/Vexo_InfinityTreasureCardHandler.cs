using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The card of an offer: its rewards, or a bag with them, above the button.</summary>
public sealed class Vexo_InfinityTreasureCardHandler : Node
{
    public static readonly Vector2 CardSize = new(446, 332);

    private const int RewardLimitBeforeShowingBag = 3;
    private const int MaxRewardsToDouble = 6;
    private const double MoveUpDelay = 0.1;
    private const double MoveUpDuration = 0.4;
    private const string WatchAdString = "Watch Ad";
    private const string FreeOfferString = "Free";

    public Vexo_InfinityTreasureDataByIndex Deal { get; }

    public TextButton MyOfferBtn { get; }

    /// <summary>Null unless the card shows a bag.</summary>
    public Vexo_InfinityTreasureGiftItem? SpawnedGiftItemObject { get; }

    /// <summary>
    /// Whether the offer is a purchase, or has very many rewards. Then no advertisement doubles the rewards, and the bag fades out once
    /// they are taken.
    /// </summary>
    public bool IsGift => Deal.OfferType == SaleOfferCardType.InAppPurchase || Deal.giveRewards.Count > MaxRewardsToDouble;

    public SaleOfferCardStatus MyCardStatus { get; private set; }

    private readonly Ui ui;

    /// <summary>The bright background, which is hidden while the card is locked.</summary>
    private readonly Panel myFadeOutImage;
    private readonly Sprite lockImage;

    /// <param name="pack">The id for buying the offer, if it is sold.</param>
    /// <param name="name">The name of the button, because several cards have buttons with the same text.</param>
    public Vexo_InfinityTreasureCardHandler(
        Ui ui, Vexo_InfinityTreasureDataByIndex offer, string pack, string name, SaleOfferCardStatus status)
    {
        this.ui = ui;
        Deal = offer;
        MyCardStatus = status;
        Size = CardSize;
        Clock = ui.Stage.Clocks.Real;
        var isLocked = status == SaleOfferCardStatus.Locked;
        Add(new Panel(ui.Art["shop/TreasureCardLocked"]) { Size = Size, Pivot = TopLeft });
        myFadeOutImage = Add(new Panel(ui.Art["shop/TreasureCardOpen"]) { Size = Size, Pivot = TopLeft, Opacity = isLocked ? 0 : 1 });

        var cardReward = offer.giveRewards;
        var hasBag = cardReward.Count > RewardLimitBeforeShowingBag || offer.OfferType == SaleOfferCardType.InAppPurchase;
        if (hasBag) SpawnedGiftItemObject = Add(new Vexo_InfinityTreasureGiftItem(ui, cardReward));
        else Add(new RewardGiver(ui, cardReward, slots: cardReward.Count, size: cardReward.Count < 3 ? 150 : 122).At(0.5f, 0, 0, 104));

        MyOfferBtn = offer.OfferType switch
        {
            SaleOfferCardType.InAppPurchase => new PackButton(ui, pack, 340, name),
            SaleOfferCardType.watchAd => OfferButton(WatchAdString, Tint.Blue, ui.Art["shop/WatchAd"]),
            _ => OfferButton(FreeOfferString, Tint.Green),
        };
        Add(MyOfferBtn.At(0.5f, 1, 0, -74));

        lockImage = Add(ui.Picture("ui/Lock", 80).At(1, 1, -30, -80));
        lockImage.IsVisible = isLocked;
        if (!isLocked) LightUp();

        TextButton OfferButton(string text, Tint tint, Picture? icon = null) =>
            new(ui.Stage, tint, ui.Texts[text], 340, 96, icon) { Name = name };
    }

    /// <summary>Replaces the button with a tick.</summary>
    public Motion PlayTickMarkAnim()
    {
        var rightTickImage = Add(ui.Picture("ui/Checkmark", 130).At(0.5f, 1, 0, -78));
        rightTickImage.Scale = 0;
        MyOfferBtn.IsSolid = false;
        ui.ItemMover.PlayHitParticle(MyOfferBtn.ToSurface(MyOfferBtn.Size / 2));
        ui.Stage.Sound("xmassPassRightTick");
        MyOfferBtn.Shrink(0, 0.1, AutoEase.Linear).Then(() => MyOfferBtn.IsVisible = false);
        return rightTickImage.Begin().Wait(0.1).Grow(1, 0.5, AutoEase.BackOut);
    }

    /// <summary>Lets the lock shake, spring open and jump off.</summary>
    public Motion PlayUnlockOfferAnim()
    {
        MyCardStatus = SaleOfferCardStatus.Unlocked;
        var glowImage = Add(ui.Picture("effects/GlowYellow", 420).At(0.5f, 1, 0, -74));
        glowImage.FadeOut(1).Then(glowImage.Remove);
        return lockImage.Grow(1.5f, 0.15).Shake(8, 0.4).Then(() =>
        {
            lockImage.Picture = ui.Art["ui/LockOpen"];
            ui.Stage.Sound("xmassPassSparkle");
        }).JumpTo(-380, 360, 460, 1.1, ease: AutoEase.Linear).RotateTo(200, 1.1).FadeOut(1.1, AutoEase.CubeIn).Then(lockImage.Remove);
    }

    /// <summary>Moves the card to its next place. An unlocked card also lights up.</summary>
    public void PlayMoveUpAnimation(Vector2 place)
    {
        Begin().Wait(MoveUpDelay).MoveTo(place.X, place.Y, MoveUpDuration, AutoEase.QuadInOut);
        if (MyCardStatus == SaleOfferCardStatus.Unlocked) myFadeOutImage.FadeIn(MoveUpDuration).Then(LightUp);
    }

    public void PlayCardShrinkAnimation() => Shrink(0, 0.2, AutoEase.BackIn).Then(Remove);

    public Motion PlayCardSpawnAnimation()
    {
        Scale = 0;
        return Begin().Wait(0.2).Grow(1, 0.3, AutoEase.BackOut);
    }

    private void LightUp()
    {
        MyOfferBtn.Add(new ImageShineController(ui, MyOfferBtn.Size - new Vector2(12), 42));
        Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = Size * 1.7f, Order = -1, Opacity = 0.5f }.At(0.5f, 0.5f));
    }
}
