/*
 * Drops a chest, opens it and lets its rewards wait in an arch until they are claimed.
 * PlayEntrance covers only the fall and the shaking. FinishEntrance opens the chest and brings out
 * the rewards, so a press during the fall skips straight to the opening. While the rewards wait,
 * WatchAds can lead to GiveAdWatchReward, which doubles the grant and updates the cells in place.
 * Continue passes the current rewards to Leave, which runs Claim to send the cells into the
 * backpack.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A chest falls onto a cake stand and bursts open. Its rewards float above it until a press sends them into the backpack. The player can
/// double them by watching an advertisement.
/// </summary>
public sealed class Vexo_RewardChestClaimUI : RewardShow, IAdRewardProvider
{
    private const double FallTime = 0.4;

    private static readonly Vector2 ChestFoot = new(540, 1330);
    private static readonly Vector2 ChestMouth = new(540, 1030);

    /// <summary>The cells of the rewards in the chest.</summary>
    public IReadOnlyList<RewardCell> seasonPassInfoPopUpRewards { get; }

    public Button TapToClaimButton { get; }

    public TextButton WatchAdButton { get; }

    /// <summary>
    /// Its rewards are read again after a doubling, both for the cells and for Leave, so don't keep
    /// a copy of the list from the constructor.
    /// </summary>
    private readonly Granted granted;
    private readonly bool offersAd;
    private readonly RewardArch arch;
    private readonly Node title;
    private readonly Sprite stand;
    private readonly Sprite chest;
    private readonly Sprite openChest;

    internal Vexo_RewardChestClaimUI(Ui ui, Granted granted, Words header, bool isVisibleWatchAd) : base(ui, granted.Rewards, ChestMouth)
    {
        this.granted = granted;
        offersAd = isVisibleWatchAd;
        title = AddTitle(header);
        stand = Scenery.Add(
            new Sprite(ui.Art["shop/ClaimStand"]) { Pivot = new(0.5f, 90 / 340f), Place = ChestFoot - new Vector2(0, 36), Scale = 0 });
        stand.Size *= 1.06f;
        chest = AddChest("shop/ClaimChest");
        openChest = AddChest("shop/ClaimChestOpen");
        const float aboveTheScreen = -40;
        // The pivot is near the bottom of the picture, so at -40 nearly the whole chest is above
        // the upper edge, and it falls straight down to ChestFoot.
        chest.Y = aboveTheScreen;
        openChest.IsVisible = false;
        arch = new(granted.Rewards.Count, middle: 580, drop: 150);
        // The cells have the order of granted.Rewards and of the places in the arch, and all three
        // are read by the same index. They belong to Body, so they don't fade with Scenery when
        // the show leaves.
        seasonPassInfoPopUpRewards =
            [.. granted.Rewards.Select(reward => Body.Add(new RewardCell(ui, reward, arch.Size) { Place = ChestMouth, Scale = 0 }))];
        TapToClaimButton = AddHint(ui.Texts["Rewards/TapToClaim"]);
        WatchAdButton = Scenery.Add(new TextButton(Stage, Tint.Blue, ui.Texts["Rewards/Double"], 500, 136, ui.Art["shop/WatchAd"])
        {
            Place = new(540, 1646),
            IsVisible = false,
            Scale = 0,
            RestSeconds = 1,
            Order = 1,
        });
        WatchAdButton.Pressed += WatchAds;
    }

    // The statistics count every doubled chest as a daily quest.
    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DailyQuest);

    public void GiveAdWatchReward()
    {
        // The player has watched the advertisement, so it pays even if the show has closed.
        var isDoubled = Ui.Game.Rewards.Double(granted);
        // From here on, it is only about the display. A closed or leaving show has no cells left
        // to update, and without a doubling there is nothing new to show.
        if (!isDoubled || !IsOpen || IsLeaving) return;
        // The constructor withheld the rewards as they were before the doubling. Holding them
        // again keeps the added amounts off the counters until they land.
        Withheld.Hold(granted.Rewards);
        WatchAdButton.IsSolid = false;
        WatchAdButton.Shrink(0, 0.2, AutoEase.BackIn);
        Stage.Sound("ChestOpenClip");
        foreach (var (i, cell) in seasonPassInfoPopUpRewards.Index())
        {
            cell.ShowView(granted.Rewards[i]);
            cell.Grow(1.35f, 0.12).Then().Shrink(1, 0.3, AutoEase.BackOut);
            Ui.ItemMover.PlayHitParticle(cell.ToSurface(cell.Size / 2));
        }
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Prepare(openChest);
        Appear(stand);
        Appear(title, wait: 0.1);
        chest.Stretch = new(0.9f, 1.14f);
        chest.MoveTo(ChestFoot.X, ChestFoot.Y, FallTime, AutoEase.QuadIn);
        // The sound starts after 0.4 - 0.16 = 0.24 seconds, so that its thud comes just as the
        // chest lands.
        yield return Wait.Seconds(FallTime - ChestThud);
        Stage.Sound("ChestApperClip");
        yield return Wait.Seconds(ChestThud);
        stand.Begin().ScaleTo(1.04f, 0.92f, 0.07).Then().ScaleTo(1, 1, 0.25, AutoEase.BackOut);
        chest.Begin().ScaleTo(1.22f, 0.76f, 0.07).Then().ScaleTo(1, 1, 0.22, AutoEase.BackOut);
        yield return Wait.Seconds(0.26);
        Stage.Sound("ChestIdleClip");
        chest.RotateTo(5, 0.05).Then().RotateTo(-5, 0.08).Then().RotateTo(0, 0.05).Wait(0.03).Loop(2);
        // One shake takes 0.05 + 0.08 + 0.05 + 0.03 = 0.21 seconds, and there are two. If you
        // change the shake, change this wait as well.
        yield return Wait.Seconds(0.42);
        chest.Begin().ScaleTo(1.16f, 0.8f, 0.12);
        // The chest is still squashed when this ends. FinishEntrance then swaps it for the open
        // one, which starts stretched and springs back.
        yield return Wait.Seconds(0.12);
    }

    protected override void FinishEntrance()
    {
        chest.IsVisible = false;
        openChest.IsVisible = true;
        openChest.Stretch = new(0.88f, 1.2f);
        openChest.Begin().ScaleTo(1, 1, 0.6, AutoEase.ElasticOut);
        // A press may have ended the entrance before these two had appeared.
        Appear(stand);
        Appear(title);
        Stage.Sound("ChestOpenClip");
        Celebrate();
        OnPlayRewardsEnableAndJumpAnimation();
        // The offer is decided at this moment: the caller has to allow it, the grant must not be
        // doubled yet, and an advertisement must be ready.
        WatchAdButton.IsVisible = offersAd && !granted.IsDoubled && Ui.Ads.IsReady;
        Appear(WatchAdButton, wait: 0.4);
        Appear(TapToClaimButton, wait: 0.5);
    }

    protected override void Continue() => Leave(granted.Rewards, Claim);

    /// <summary>
    /// Both chests share their size, pivot and place, so nothing shifts when the open one replaces
    /// the closed one. With the pivot near the bottom, squashing leaves the chest standing on its
    /// foot.
    /// </summary>
    private Sprite AddChest(string picture) =>
        Scenery.Add(new Sprite(Ui.Art[picture]) { Size = new(620), Pivot = new(0.5f, 0.945f), Place = ChestFoot });

    private void OnPlayRewardsEnableAndJumpAnimation()
    {
        foreach (var (i, cell) in seasonPassInfoPopUpRewards.Index())
        {
            var place = arch.rewardsPositions[i];
            var wait = i * 0.02;
            cell.AddGlow();
            cell.Begin().Wait(wait).Then(() => Stage.Sound("PowerTrail")).JumpTo(place.X, place.Y, 200, 0.4, ease: AutoEase.QuadOut);
            cell.Begin().Wait(wait).Grow(1.1f, 0.25).Then().Shrink(1, 0.05);

            // Within its cell, the picture keeps floating up and down.
            var floatSeconds = 0.8 + i % 3 * 0.13;
            // The times are 0.8, 0.93 and 1.06 seconds in turn, so that neighbours don't float in
            // step. Moving the icon leaves the cell free for its own jump.
            cell.Icon.MoveTo(0, -10, floatSeconds, AutoEase.SineInOut).Then().MoveTo(0, 0, floatSeconds, AutoEase.SineInOut).Loop();
        }
    }

    private IEnumerable<Wait> Claim(Flight flight)
    {
        var backpack = Ui.ItemMover.FlightTargets.Bag(flight.Underway);
        openChest.Begin().Shrink(0.2f, 0.3, AutoEase.BackIn);
        foreach (var (i, cell) in seasonPassInfoPopUpRewards.Index())
        {
            // The empty motion stops a reward that is still coming out of the chest.
            var motion = flight.Adopt(cell).Begin().MoveBy(0, 0, seconds: 0).Wait(i * 0.05);
            // Large cells shrink more, to about 150 across. A single reward of size 316.8 ends at
            // a scale of 0.47, and cells smaller than 187.5 end at 0.8.
            flight.Send(motion, cell, backpack, seconds: 0.75, AutoEase.QuadIn, endScale: Math.Min(0.8f, 150 / arch.Size));
        }
        yield return flight.UntilLanded();
        // Keeps the flight, and with it the show, going for a second after the last reward is in
        // the backpack.
        yield return Wait.Seconds(1);
    }
}
