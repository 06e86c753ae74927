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

    public Vexo_InfinityTreasureDataByIndex Deal { get; }

    public TextButton OfferButton { get; }

    /// <summary>Only a card with a bag has one.</summary>
    public Button? InfoButton { get; }

    public bool IsLocked { get; private set; }

    private readonly Ui ui;
    private readonly Panel open;
    private readonly Sprite padlock;

    /// <param name="name">Of its button, whose words other cards have too.</param>
    public Vexo_InfinityTreasureCardHandler(Ui ui, Vexo_InfinityTreasureDataByIndex offer, string name, bool isLocked)
    {
        (this.ui, Deal, IsLocked, Size, Clock) = (ui, offer, isLocked, CardSize, ui.Stage.Clocks.Real);
        Add(new Panel(ui.Art["shop/TreasureCardLocked"]) { Size = Size, Pivot = default });
        open = Add(new Panel(ui.Art["shop/TreasureCardOpen"]) { Size = Size, Pivot = default, Opacity = isLocked ? 0 : 1 });
        var rewards = offer.giveRewards;
        if (rewards.Count > RewardLimitBeforeShowingBag || offer.OfferType == SaleOfferCardType.InAppPurchase)
        {
            Add(ui.Picture("shop/TreasureBag", 190).At(0.5f, 0, 0, 100));
            InfoButton = Add(new Button(ui.Art["shop/Info"]) { Name = "What is in the bag", Size = new(84) }.At(1, 0, -70, 68));
            InfoButton.Pressed += () => ui.Rewards.OnShowPopUpInformation(rewards, InfoButton);
        }
        else Add(new RewardGiver(ui, rewards, rewards.Count, rewards.Count < 3 ? 150 : 122).At(0.5f, 0, 0, 104));

        var (words, tint, icon) = offer.OfferType switch
        {
            SaleOfferCardType.watchAd => ("Watch Ad", Tint.Blue, ui.Art["shop/WatchAd"]),
            SaleOfferCardType.free => ("Free", Tint.Green, null),
            _ => ("Shop/Get", Tint.Green, null),
        };
        OfferButton = Add(new TextButton(ui.Stage, tint, ui.Texts[words], 340, 96, icon) { Name = name }.At(0.5f, 1, 0, -74));
        padlock = Add(ui.Picture("ui/Lock", 80).At(1, 1, -30, -80));
        padlock.IsVisible = isLocked;
        if (!isLocked) Beckon();
    }

    /// <summary>Its button becomes a tick.</summary>
    public Motion PlayTickMarkAnim()
    {
        var tick = Add(ui.Picture("ui/Checkmark", 130).At(0.5f, 1, 0, -78));
        (tick.Scale, OfferButton.IsSolid) = (0, false);
        ui.ItemMover.PlayHitParticle(OfferButton.ToSurface(OfferButton.Size / 2));
        ui.Stage.Sound("xmassPassRightTick");
        OfferButton.Shrink(0, 0.1, AutoEase.Linear).Then(() => OfferButton.IsVisible = false);
        return tick.Begin().Wait(0.1).Grow(1, 0.5, AutoEase.BackOut);
    }

    /// <summary>Its lock shakes, springs open and jumps off.</summary>
    public Motion PlayUnlockOfferAnim()
    {
        IsLocked = false;
        var glow = Add(ui.Picture("effects/GlowYellow", 420).At(0.5f, 1, 0, -74));
        glow.FadeOut(1).Then(glow.Remove);
        return padlock.Grow(1.5f, 0.15).Shake(8, 0.4).Then(() =>
        {
            padlock.Picture = ui.Art["ui/LockOpen"];
            ui.Stage.Sound("xmassPassSparkle");
        }).JumpTo(-380, 360, 460, 1.1, ease: AutoEase.Linear).TurnTo(200, 1.1).FadeOut(1.1, AutoEase.CubeIn).Then(padlock.Remove);
    }

    /// <summary>It has come to the first place.</summary>
    public void LightUp(double seconds) => open.FadeIn(seconds).Then(Beckon);

    private void Beckon()
    {
        OfferButton.Add(new ImageShineController(ui, OfferButton.Size - new Vector2(12), 42));
        Add(new Sprite(ui.Art["effects/GlowYellow"]) { Size = Size * 1.7f, Order = -1, Opacity = 0.5f }.At(0.5f, 0.5f));
    }
}
