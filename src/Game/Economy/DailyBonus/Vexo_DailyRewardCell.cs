using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>A day of the streak: a biscuit on the track, and a card with the reward.</summary>
public sealed class Vexo_DailyRewardCell : Node
{
    public const float RowHeight = 200;

    /// <summary>The filled share of the track towards tomorrow, once today's reward is collected.</summary>
    private const float PartialFill = 0.4f;
    private const string MyPreviousMessage = "You have already colleted reward!";
    private const string MyNextMessage = "Come back tomorrow to collect reward!";
    private const float TrackX = 76;
    private const float CardX = 176;

    public int MycardIndex { get; }

    public RewardStatus MyRewardStatus { get; }

    /// <summary>Null unless the reward of this day can be collected now.</summary>
    public Button? ClaimBtn { get; }

    public Button MyRewardImage { get; }

    private readonly Ui ui;
    private readonly RewardList rewards;
    private readonly Node topSideConnecter;
    private readonly Row fillerImage;
    private readonly Sprite boxOn;
    /// <summary>The end of the card: a button, a tick or a caption.</summary>
    private readonly Node? mark;
    private readonly float fill;
    /// <summary>The number of days that this one lies before the first uncollected day; negative if it lies after it.</summary>
    private readonly int daysBeforeNext;

    public Vexo_DailyRewardCell(Ui ui, Vexo_DailyBonusRewardController bonus, int day, float width)
    {
        this.ui = ui;
        MycardIndex = day;
        rewards = bonus.RewardsOf(day);
        daysBeforeNext = bonus.DayOnTrack - day;
        Size = new(width, RowHeight);
        Clock = ui.Stage.Clocks.Real;
        MyRewardStatus = daysBeforeNext switch
        {
            > 0 => RewardStatus.previous,
            0 => RewardStatus.current,
            _ => RewardStatus.next,
        };
        var isTaken = MyRewardStatus == RewardStatus.previous;
        var isDue = MyRewardStatus == RewardStatus.current && bonus.CanCollectReward;
        var isLatestCollected = daysBeforeNext == 1 && !bonus.CanCollectReward;
        fill = isLatestCollected ? PartialFill
            : isTaken ? 1
            : 0;

        // Each cell draws the track from its own biscuit up to the next.
        topSideConnecter = new Node { Size = new(44, RowHeight), Pivot = new(0.5f, 1) }.At(0, 0.5f, TrackX);
        topSideConnecter.IsVisible = day < bonus.GetItemCount();
        topSideConnecter.Add(new Row(Gap.None) { Size = new(44, RowHeight - 100), Fill = Ink.Cocoa }.At(0.5f, 0.5f));
        fillerImage = topSideConnecter.Add(
            new Row(Gap.None) { Size = new(24, RowHeight - 100), Pivot = new(0.5f, 1), Fill = Colour.Of("#ffb52e") }.At(0.5f, 1, 0, -50));
        fillerImage.Stretch = new(1, fill);
        Add(topSideConnecter);

        if (isDue) Add(ui.Picture("effects/GlowYellow", 260).At(0, 0.5f, TrackX));
        var biscuit = isTaken || isDue ? "shop/StreakStopReached" : "shop/StreakStopAhead";
        boxOn = Add(ui.Picture(biscuit, isDue ? 146 : 128).At(0, 0.5f, TrackX));
        boxOn.Add(ui.Heading($"{day}", TypeSize.Body).At(0.5f, 0.48f));

        MyRewardImage = new BareButton(ui.Art) { Name = $"Day {day}", Size = new(140) };
        MyRewardImage.Content.Add(PictureOf(ui, rewards, 130, isOpen: isTaken)).Opacity = isTaken ? 0.65f : 1;
        MyRewardImage.Pressed += ClickedOnButton;

        if (isDue)
        {
            ClaimBtn = ui.SmallButton(ui.Texts["Claim"], width: 250);
            ClaimBtn.IsMain = true;
            mark = ClaimBtn;
        }
        else if (isTaken) mark = ui.Picture("ui/Checkmark", 104);
        else
        {
            var tomorrow = daysBeforeNext == 0 ? ui.Text(ui.Texts["Gift/Tomorrow"], TypeSize.Small) : null;
            mark = new Column(Gap.None, ui.Caption(ui.Texts["Gift/Day", day]), tomorrow);
        }

        var isMilestone = day % Vexo_DailyBonusRewardController.mileStonGap == 0;
        var ground = isTaken ? "ui/CardDone"
            : isDue ? "shop/ItemCardGold"
            : isMilestone ? "ui/RowPremium"
            : "shop/ItemCard";
        var myRewardCount = rewards.Count == 1 ? ui.Heading(RewardCell.InMinutes(ui.Texts, rewards[0])) : null;
        Add(new Row(Gap.Tiny, MyRewardImage, myRewardCount, new Spacer(), mark)
        {
            Ground = ui.Art[ground],
            Size = new(width - CardX - Gap.Small, RowHeight - 24),
            Padding = new(Gap.Medium, 0, isDue ? Gap.Medium : Gap.Large, Gap.Tiny),
            Pivot = new(0, 0.5f),
        }.At(0, 0.5f, CardX));
    }

    public enum RewardStatus
    {
        previous,
        current,
        next,
    }

    /// <summary>The picture of a single reward, or the golden chest for several.</summary>
    public static Node PictureOf(Ui ui, RewardList rewards, float size, bool isOpen = false)
    {
        if (rewards.Count > 1) return new Sprite(ui.Art.GetChestSpirte(RewardChestType.GOLD, isOpen)) { Size = new(size) };
        var cell = new RewardCell(ui, rewards[0], size);
        cell.Amount.IsVisible = false;
        cell.Icon.Anchor = new(0.5f);
        return cell;
    }

    /// <summary>Fills this day's part of the track. If the reward can be collected, the biscuit pops and the button appears.</summary>
    public void PlayAnimation(double delay)
    {
        const double maxFillDelay = 1;
        const double fillStepGap = 0.3;
        // The last few days fill one after another.
        var wait = delay + Math.Clamp(maxFillDelay - fillStepGap * daysBeforeNext, 0, maxFillDelay);
        fillerImage.Stretch = new(1, 0);
        fillerImage.Begin().Wait(wait).ScaleTo(1, fill, 0.8, AutoEase.Linear);
        if (daysBeforeNext == 1) ArrowAnimation(wait);
        if (ClaimBtn is null) return;
        ClaimBtn.Scale = 0;
        ClaimBtn.Begin().Wait(wait).Then(PlayStepReaced).Grow(1, 0.3, AutoEase.BackOut);
    }

    /// <summary>Stamps the tick, and fills the track a little further.</summary>
    public void PlayItemCollected()
    {
        fillerImage.Stretch = new(1, 0);
        fillerImage.Begin().ScaleTo(1, fill, 0.25, AutoEase.Linear);
        if (mark is null) return;
        mark.Scale = 2.6f;
        mark.Shrink(1, 0.3, AutoEase.BackOut);
    }

    public void ClickedOnButton()
    {
        if (rewards.Count > 1)
        {
            ui.Rewards.OnShowPopUpInformation(rewards, MyRewardImage);
            return;
        }
        if (MyRewardStatus == RewardStatus.current) return;
        MyRewardImage.DoClickAnimation();
        ui.Bubble.ShowMessageAt(ui.Texts[MyRewardStatus == RewardStatus.next ? MyNextMessage : MyPreviousMessage], MyRewardImage);
    }

    /// <summary>Runs an arrow up the track a few times, towards the next day.</summary>
    private void ArrowAnimation(double wait)
    {
        var arrowInFiller = topSideConnecter.Add(ui.Picture("ui/Arrow", 44).At(0.5f, 1));
        arrowInFiller.Turn = 90;
        var motion = arrowInFiller.Begin().Wait(wait);
        foreach (var (seconds, rows) in new[] { (0.3, 1f), (0.6, 1f), (0.6, 1f), (0.3, 0.5f) })
            motion.Change(seconds, t => arrowInFiller.Y = -RowHeight * rows * (float)t, AutoEase.Linear).Then();
        motion.Then(arrowInFiller.Remove);
    }

    private void PlayStepReaced()
    {
        ui.Stage.Sound("event_DailyRewardNewDay");
        ui.ItemMover.PlayHitParticle(boxOn.ToSurface(boxOn.Size / 2));
        boxOn.Grow(1.3f, 0.1).Then().Shrink(1, 0.3, AutoEase.BackOut);
    }
}
