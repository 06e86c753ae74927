using System.Numerics;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The reward of one step on one track: locked, ready to be claimed, or pale and ticked.</summary>
public sealed class Vexo_VerirEduzUICellRewardInfo : Node
{
    private static readonly Vector2 CardSize = new(328, 200);

    /// <summary>A press explains why the reward can't be claimed, or shows what its box holds.</summary>
    public Button Card { get; }

    public Button rewardClaimButton { get; }

    /// <summary>Null on the free track.</summary>
    public Sprite? lockObject { get; }

    public Sprite tickObject { get; }

    /// <summary>Null except on the first golden reward, which the purchase itself brings.</summary>
    public Button? BuyButton { get; }

    private Vexo_VerirEduzController Pass => screens.Pass;

    private Ui Ui => screens.Ui;

    private bool IsClaimed =>
        Pass.IsRewardClaimed(Vexo_BaseRewardKeyOverride.KeyOf(this, Pass.seasonPassPlayerData.RewardIdOf(step, seasonPassRewardStateType)));

    private bool CanClaimReward => Pass.CanClaimReward(step, seasonPassRewardStateType);

    private readonly SeasonPassScreens screens;
    private readonly int step;
    private readonly SeasonPassState seasonPassRewardStateType;
    private readonly Vexo_VerirEduzRewardData entry;
    private readonly Node view;
    private readonly Sprite glow;

    public Vexo_VerirEduzUICellRewardInfo(SeasonPassScreens screens, int step, SeasonPassState seasonPassRewardStateType)
    {
        this.screens = screens;
        this.step = step;
        this.seasonPassRewardStateType = seasonPassRewardStateType;
        Size = CardSize;
        Clock = screens.Ui.Stage.Clocks.Real;
        entry = screens.CurrentPassData.StepAt(step).GetRewardData(seasonPassRewardStateType);
        var isGold = seasonPassRewardStateType == SeasonPassState.PURCHASED;
        var isRewardForBuying = isGold && step == 0;
        if (isRewardForBuying) Add(new Vexo_VerirEduzRewardKeyOverride(Pass));

        Card = Add(new BareButton(Ui.Art) { Name = $"{(isGold ? "Gold" : "Free")} {step}: {entry.GetRewardName()}", Size = Size });
        Card.At(0.5f, 0.5f).Pressed += Explain;
        Card.Content.Add(new Panel(Ui.Art[isGold ? "season/PassCellGold" : "season/PassCellFree"]) { Size = Size, Y = -Card.Content.Y });
        glow = Card.Content.Add(Ui.Picture("effects/GlowYellow", 200));
        view = Card.Content.Add(View(isGold ? Ink.Cocoa : Theme.Blue.Rim));

        lockObject = isGold ? Add(Ui.Picture("season/PassLock", 92)).At(1, 0, -14, -12) : null;
        lockObject?.Pivot = new(0.5f, 0.1f);
        tickObject = Add(Ui.Picture("ui/Checkmark", 112)).At(1, 1, -22, -32);
        rewardClaimButton = Add(Ui.SmallButton(Ui.Texts["Claim"], Claim)).At(0.5f, 1, 0, -22);
        if (isRewardForBuying)
            BuyButton = Add(Ui.SmallButton(Ui.Texts["Boosters/Buy"], screens.OnSeasonPassPurchaseButtonClick)).At(0.5f, 1, 0, -22);
    }

    public void RefreshUI(Vexo_VerirEduzPanelUIData shown)
    {
        var isLocked = lockObject is not null && !shown.isSeasonPassPurchased;
        lockObject?.IsVisible = isLocked;
        BuyButton?.IsVisible = Pass.IsForSale;
        // During an animation, the page may show an earlier state, in which this step wasn't reached yet.
        ShowClaimable(!isLocked && step < shown.nextSeasonPassRewardIndex && CanClaimReward);
        ShowClaimed(!isLocked && IsClaimed);
    }

    /// <summary>Pops up the button that claims the reward, if it can be claimed.</summary>
    public void OnPlayClaimButtonPopAnimation(double delay = 0) => Clock.After(delay, () =>
    {
        if (!CanClaimReward) return;
        ShowClaimable(true);
        rewardClaimButton.Scale = 0;
        rewardClaimButton.Grow(1, 0.5, AutoEase.BackOut);
        Ui.Stage.Sound("xmassPassRewardButtonTap");
    }, Life);

    public void OnPlayLockObjectOutAnimation() => lockObject?.Begin()
        .Shake(9, 0.5).Grow(1.1f, 0.5)
        .Then(() => Ui.ItemMover.PlayHitParticle(lockObject.ToSurface(lockObject.Size / 2)))
        .Shrink(0, 0.5, AutoEase.QuadOut);

    /// <summary>Bounces in a burst of sparks.</summary>
    public void OnPlayTargetScaleAnimation()
    {
        Begin().GrowThrough([(0.9f, 0.1), (1.1f, 0.1), (1, 0.05)]);
        OnPlayBurstParticles();
    }

    /// <summary>Shows the tick, if the reward is claimed.</summary>
    public void OnPlayTickObjectAnimation()
    {
        if (Life.HasEnded || !IsClaimed) return;
        ShowClaimed(true);
        tickObject.Scale = 2;
        tickObject.Begin().Shrink(1, 0.14, AutoEase.QuadIn)
            .Then().ScaleTo(1.2f, 0.8f, 0.06).Then().ScaleTo(1, 1, 0.2, AutoEase.BackOut);
    }

    private void ShowClaimable(bool isClaimable)
    {
        glow.IsVisible = isClaimable;
        rewardClaimButton.IsVisible = isClaimable;
        var hasButtonBelow = isClaimable || BuyButton is { IsVisible: true };

        // A pair of rewards has its amounts at the bottom, where the button would hide them.
        var isSmaller = hasButtonBelow && entry.seasonPassRewardType == SeasonPassRewardType.DOUBLE;
        view.Scale = isSmaller ? 0.84f : 1;
        view.Y = isSmaller ? -38
            : hasButtonBelow ? -26
            : 0;
        glow.Y = view.Y;
    }

    private void ShowClaimed(bool isClaimed)
    {
        tickObject.IsVisible = isClaimed;
        view.Opacity = isClaimed ? 0.5f : 1;
    }

    private Node View(Colour rim)
    {
        if (entry.seasonPassRewardType == SeasonPassRewardType.GIFTBOX) return Ui.Picture(entry.giftboxImageSprite, 150);
        var cells = entry.reward.Select(reward => new RewardCell(Ui, reward, entry.reward.Count == 1 ? 140 : 124)).ToList();
        var isDouble = entry.seasonPassRewardType == SeasonPassRewardType.DOUBLE;
        if (isDouble && entry.reward[0].Amount != entry.reward[1].Amount)
        {
            foreach (var cell in cells) cell.Amount.Words = TextOf(cell.Reward);
            return new Row(Gap.Tiny, cells);
        }

        // All rewards have the same amount, so it is shown only once: beside a single picture, or below a pair.
        foreach (var cell in cells) cell.Amount.IsVisible = false;
        var amount = new Heading(Ui.Stage.Lettering, TextOf(entry.reward[0]), TypeSize.Large - 2, rim) { Wraps = false };
        if (entry.reward is [_]) cells[0].Heaped();
        return new Row(0, [.. cells, cells.Count > 1 ? amount.At(0.5f, 0.88f) : amount]) { MaxWidth = Width - 2 * Gap.Small };

        // In a pair, coins have an "x" before their amount, like boosters.
        Words TextOf(RewardDataType reward) =>
            isDouble && !reward.SelectRewardType.IsMinutes() ? $"x{reward.Amount}" : RewardCell.TextOf(Ui.Texts, reward);
    }

    private void Claim()
    {
        if (Pass.OnClaimSeasonPassReward(step, seasonPassRewardStateType) is not { } granted) return;
        Ui.Stage.Sound("xmassPassRightTick");

        // The claim has already brought up the tick, but the chest would cover it. So the tick appears again after the chest.
        tickObject.IsVisible = false;
        Ui.Rewards.PlayRewardChestAnimation(
            granted, OnPlayTickObjectAnimation, isVisibleWatchAd: seasonPassRewardStateType == SeasonPassState.NORMAL);
    }

    private void Explain()
    {
        if (CanClaimReward) return;
        var isLocked = lockObject is { IsVisible: true };
        if (isLocked) lockObject!.OnPlayLockAnimation();
        if (!IsClaimed && entry.seasonPassRewardType == SeasonPassRewardType.GIFTBOX)
        {
            Ui.ShowBubble(Card, entry.reward);
            return;
        }

        var reason = IsClaimed ? "Pass/Collected"
            : isLocked ? "Pass/NeedsPass"
            : "Pass/NeedsKeys";
        Ui.ShowBubble(Card, Ui.Texts[reason, ("name", screens.Name)]);
    }

    private void OnPlayBurstParticles() => Ui.ItemMover.PlayHitParticle(ToSurface(Size / 2));
}
