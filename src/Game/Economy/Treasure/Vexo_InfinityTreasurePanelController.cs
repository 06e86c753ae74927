/*
 * Runs a claim from the press to the new card. OfferButtonClick goes to PlayerConsumedOffer
 * directly or, for an advertisement, by way of WatchAds and GiveAdWatchReward. Once the treasure
 * has granted the rewards and their show is over, PlayMyItemCollectAnimation ticks off the first
 * card, unlocks the second and shifts the path. Slot numbers index both the cards and
 * AllInitialPosition, and currentOffer is the chain position of cards[0], so all of these must
 * change together.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>The next six offers of one chain, along a path that winds down the page.</summary>
public sealed class Vexo_InfinityTreasurePanelController : Node, IAdRewardProvider
{
    private static readonly Vector2[] AllInitialPosition =
        [new(276, 830), new(804, 830), new(804, 1206), new(276, 1206), new(276, 1582), new(804, 1582)];

    /// <summary>The cards on the path. Only the first card can be claimed.</summary>
    public IReadOnlyList<Vexo_InfinityTreasureCardHandler> TreasureOfferCardHandlers => cards;

    /// <summary>True from a claim until the new card has appeared.</summary>
    public bool IsAnimationPlaying { get; private set; }

    private readonly Ui ui;
    private readonly EndlessTreasure treasure;
    private readonly SidePanels panel;
    private readonly List<Vexo_InfinityTreasureCardHandler> cards = [];
    private int currentOffer;

    public Vexo_InfinityTreasurePanelController(Ui ui, EndlessTreasure treasure, SidePanels panel)
    {
        this.ui = ui;
        this.treasure = treasure;
        this.panel = panel;
        Clock = ui.Stage.Clocks.Real;
        Pivot = TopLeft;
        currentOffer = treasure.GetCurrentOfferCount(panel);
        foreach (var (from, to) in AllInitialPosition.Zip(AllInitialPosition.Skip(1)))
        {
            // Places grow down the page, so the Y difference is reversed: the step from (804, 830)
            // to (804, 1206) gives Atan2(-376, 0), which is -90 degrees.
            var turn = float.RadiansToDegrees(MathF.Atan2(from.Y - to.Y, to.X - from.X));
            Add(new Sprite(ui.Art["shop/TreasureArrow"]) { Size = new(84), Place = (from + to) / 2, Turn = turn, Order = 1 });
        }
        for (var slot = 0; slot < EndlessTreasure.MaxCardShow; slot++) CreateOfferCard(slot);
    }

    public void WatchAds() => ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.EndlessTreasure);

    public void GiveAdWatchReward() => PlayerConsumedOffer();

    private Vexo_InfinityTreasureCardHandler CreateOfferCard(int slot)
    {
        // Counts from one along the chain: with currentOffer 1, slot 5 is "Offer 7".
        var name = $"Offer {currentOffer + slot + 1}";
        var status = slot > 0 ? SaleOfferCardStatus.Locked : SaleOfferCardStatus.Unlocked;
        var card = Add(new Vexo_InfinityTreasureCardHandler(ui, treasure.OfferAt(panel, slot), treasure.PackOf(panel, slot), name, status));
        card.Place = AllInitialPosition[slot];
        // The handler keeps the card and not its slot, because the slot changes with each claim.
        card.MyOfferBtn.Pressed += () => OfferButtonClick(card);
        cards.Add(card);
        return card;
    }

    private void OfferButtonClick(Vexo_InfinityTreasureCardHandler card)
    {
        if (IsAnimationPlaying || !treasure.Periods.IsOpen) return;
        if (card.MyCardStatus == SaleOfferCardStatus.Locked) ui.Toast("Claim Previous Offers First!!");
        else if (card.Deal.OfferType == SaleOfferCardType.watchAd) WatchAds();
        else PlayerConsumedOffer();
    }

    /// <summary>Claims the first offer, and shows its rewards.</summary>
    private void PlayerConsumedOffer()
    {
        if (IsAnimationPlaying) return;
        var granted = treasure.Claim(panel, currentOffer);
        if (granted is null) return;
        IsAnimationPlaying = true;
        // A bag alone doesn't make a gift: five free rewards come in a bag, but their show still
        // offers the advertisement, while the show of seven doesn't.
        var gift = cards[0].IsGift ? cards[0].SpawnedGiftItemObject : null;
        gift?.InfoIcon.IsVisible = false;
        ui.Rewards.PlayRewardChestAnimation(granted, () => Clock.Run(PlayMyItemCollectAnimation(gift), Life),
            header: gift is null ? null : ui.Texts["Take Your Reward"], isVisibleWatchAd: gift is null);
    }

    private IEnumerable<Wait> PlayMyItemCollectAnimation(Node? gift)
    {
        // The panel may have gone while the rewards were shown.
        if (Life.HasEnded) yield break;
        gift?.FadeOut(0.1);
        yield return Wait.Seconds(cards[0].PlayTickMarkAnim().Length);
        // The lock jumps off in front of the arrows and the other cards.
        cards[1].Order = 2;
        yield return Wait.Seconds(cards[1].PlayUnlockOfferAnim().Length);

        // The second card must be unlocked before it moves, because only an unlocked card lights
        // up. The wait covers both motions: moving up takes 0.1 + 0.4 seconds, and the new card
        // 0.2 + 0.3.
        yield return Wait.Seconds(AfterCardAnimation().Length);
        IsAnimationPlaying = false;
    }

    /// <summary>Removes the claimed card, moves the others up, and adds a new one at the end.</summary>
    private Motion AfterCardAnimation()
    {
        cards[0].PlayCardShrinkAnimation();
        // The claimed card leaves the list first, so that each index below is already the card's
        // new slot.
        cards.RemoveAt(0);
        foreach (var (slot, card) in cards.Index()) card.PlayMoveUpAnimation(AllInitialPosition[slot]);
        cards[0].Order = 0;
        ui.Stage.Sound("TabSwipeLeft");
        return CreateOfferCardAfterCollectReward();
    }

    private Motion CreateOfferCardAfterCollectReward()
    {
        // Read again before the card is made, since its name and the next claim use it.
        currentOffer = treasure.GetCurrentOfferCount(panel);
        return CreateOfferCard(EndlessTreasure.MaxCardShow - 1).PlayCardSpawnAnimation();
    }
}
