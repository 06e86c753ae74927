using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>One offer of a chain: its rewards, or a bag with them, over its button.</summary>
public sealed class Vexo_InfinityTreasureCardHandler : Node
{
    public static readonly Vector2 CardSize = new(446, 332);

    private const int RewardLimitBeforeShowingBag = 3;
    private const double MoveUpDelay = 0.1;
    private const double MoveUpDuration = 0.4;
    private const string WatchAdString = "Watch Ad";
    private const string FreeOfferString = "Free";

    public Vexo_InfinityTreasureDataByIndex Deal { get; }

    public TextButton MyOfferBtn { get; }

    /// <summary>Only a card with a bag has one.</summary>
    public Vexo_InfinityTreasureGiftItem? SpawnedGiftItemObject { get; }

    /// <summary>Bought, or very large: its bag goes with the rewards, and they can't be doubled.</summary>
    public bool IsGift => Deal.OfferType == SaleOfferCardType.InAppPurchase || Deal.giveRewards.Count > EndlessTreasure.MaxCardShow;

    public SaleOfferCardStatus MyCardStatus { get; private set; }

    private readonly Ui ui;
    private readonly Panel myFadeOutImage;
    private readonly Sprite lockImage;

    /// <param name="pack">The id with which it is bought, if it is.</param>
    /// <param name="name">Of its button, whose words other cards have too.</param>
    public Vexo_InfinityTreasureCardHandler(
        Ui ui, Vexo_InfinityTreasureDataByIndex offer, string pack, string name, SaleOfferCardStatus status)
    {
        this.ui = ui;
        Deal = offer;
        MyCardStatus = status;
        Size = CardSize;
        Clock = ui.Stage.Clocks.Real;
        var isLocked = status == SaleOfferCardStatus.Locked;
        Add(new Panel(ui.Art["shop/TreasureCardLocked"]) { Size = Size, Pivot = default });
        myFadeOutImage = Add(new Panel(ui.Art["shop/TreasureCardOpen"]) { Size = Size, Pivot = default, Opacity = isLocked ? 0 : 1 });
        var cardReward = offer.giveRewards;
        if (cardReward.Count > RewardLimitBeforeShowingBag || offer.OfferType == SaleOfferCardType.InAppPurchase)
            SpawnedGiftItemObject = Add(new Vexo_InfinityTreasureGiftItem(ui, cardReward));
        else Add(new RewardGiver(ui, cardReward, cardReward.Count, cardReward.Count < 3 ? 150 : 122).At(0.5f, 0, 0, 104));

        var (myBtnText, tint, adIconSprite) = offer.OfferType == SaleOfferCardType.watchAd
            ? (WatchAdString, Tint.Blue, ui.Art["shop/WatchAd"]) : (FreeOfferString, Tint.Green, null);
        MyOfferBtn = offer.OfferType == SaleOfferCardType.InAppPurchase ? new PackButton(ui, pack, 340, name)
            : new TextButton(ui.Stage, tint, ui.Texts[myBtnText], 340, 96, adIconSprite) { Name = name };
        Add(MyOfferBtn.At(0.5f, 1, 0, -74));
        lockImage = Add(ui.Picture("ui/Lock", 80).At(1, 1, -30, -80));
        lockImage.IsVisible = isLocked;
        if (!isLocked) Beckon();
    }

    /// <summary>Its button becomes a tick.</summary>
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

    /// <summary>Its lock shakes, springs open and jumps off.</summary>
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

    /// <summary>To the next place; at the first it lights up.</summary>
    public void PlayMoveUpAnimation(Vector2 place)
    {
        Begin().Wait(MoveUpDelay).MoveTo(place.X, place.Y, MoveUpDuration, AutoEase.QuadInOut);
        if (MyCardStatus == SaleOfferCardStatus.Unlocked) myFadeOutImage.FadeIn(MoveUpDuration).Then(Beckon);
    }

    public void PlayCardShrinkAnimation() => Shrink(0, 0.2, AutoEase.BackIn).Then(Remove);

    public Motion PlayCardSpawnAnimation()
    {
        Scale = 0;
        return Begin().Wait(0.2).Grow(1, 0.3, AutoEase.BackOut);
    }

    private void Beckon()
    {
        MyOfferBtn.Add(new ImageShineController(ui, MyOfferBtn.Size - new Vector2(12), 42));
        Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = Size * 1.7f, Order = -1, Opacity = 0.5f }.At(0.5f, 0.5f));
    }
}
