using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// Something closed stands over the screen and opens to a press. Its rewards hover above it until they are collected, or doubled for
/// an advertisement. They were granted before it came.
/// </summary>
public abstract class GiftShow : RewardShow, IAdRewardProvider
{
    protected static readonly Vector2 Mouth = new(540, 1000);

    public bool IsOpened { get; private set; }

    public IReadOnlyList<RewardCell> Gifts { get; }

    public Button CollectBtn { get; }

    public Button WatchadBtn { get; }

    private readonly Granted granted;
    private readonly RewardArch arch;
    private readonly Row buttons;

    protected GiftShow(Ui ui, Granted granted, Words collect) : base(ui, granted.Rewards, Mouth)
    {
        this.granted = granted;
        arch = new(granted.Rewards.Count, middle: 540, drop: 170);
        Gifts = [.. granted.Rewards.Select(reward => Body.Add(new RewardCell(ui, reward, arch.Size) { Place = Mouth, Scale = 0 }))];
        CollectBtn = new TextButton(Stage, Tint.Green, collect, 430, 140) { IsMain = true, Name = "Collect" };
        CollectBtn.Pressed += ClaimReward;
        WatchadBtn = ui.Button(Texts["Rewards/Double"], WatchAds, width: 430, icon: "shop/WatchAd");
        buttons = Body.Add(new Row(Gap.Large, CollectBtn, WatchadBtn) { Place = new(540, 1660), IsVisible = false, Scale = 0 });
    }

    public virtual void WatchAds() => Ui.Ads.ShowRewardedAd(this, null, WatchAdTypes.DoubleReward);

    public void GiveAdWatchReward()
    {
        // It pays even when the show is gone by now: the player has watched.
        if (!Ui.Game.Rewards.Double(granted)) return;
        Doubled();
        if (!IsOpen || IsLeaving) return;
        Withheld.Hold(granted.Rewards);
        WatchadBtn.IsEnabled = false;
        Stage.Sound("ChestOpenClip");
        foreach (var (cell, reward) in Gifts.Zip(granted.Rewards))
        {
            cell.ShowView(reward);
            cell.Grow(1.35f, 0.12).Then().Shrink(1, 0.3, AutoEase.BackOut);
        }
        Clock.After(0.7, ClaimReward, Life);
    }

    public void ClaimReward()
    {
        if (!IsOpened || IsLeaving) return;
        CollectBtn.IsSolid = WatchadBtn.IsSolid = false;
        buttons.Shrink(0, 0.3, AutoEase.BackIn);
        GoAway();
        Leave(granted.Rewards, Fly);
    }

    /// <summary>The closed thing gives way to the open one.</summary>
    protected abstract void Burst();

    protected abstract void GoAway();

    protected virtual void Doubled()
    {
    }

    protected void OpenUp()
    {
        if (IsOpened) return;
        IsOpened = true;
        Burst();
        Celebrate();
        foreach (var (i, cell) in Gifts.Index())
        {
            var place = arch.rewardsPositions[i];
            cell.AddGlow();
            cell.Begin().Wait(0.1 + i * 0.04).JumpTo(place.X, place.Y, 160, 0.4, ease: AutoEase.QuadOut).Grow(1, 0.4, AutoEase.BackOut);
        }
        buttons.IsVisible = true;
        WatchadBtn.IsVisible = Ui.Ads.IsReady;
        buttons.Begin().Wait(0.2).Grow(1, 0.5, AutoEase.BackOut);
    }

    // Once it is open a stray press must not cost the doubling; Escape is meant.
    protected override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape || !IsOpened || IsLeaving) return base.Take(key);
        ClaimReward();
        return true;
    }

    private IEnumerable<Wait> Fly(Flight flight)
    {
        foreach (var (i, cell) in Gifts.Index())
        {
            var motion = flight.Adopt(cell).Begin().MoveBy(0, 0, 0).Wait(i * 0.15).Then(() => Stage.Sound("PowerTrail"));
            flight.Send(motion, cell, Ui.ItemMover.Landings.For(cell.Reward.SelectRewardType, flight.Underway), 1, AutoEase.QuadIn);
        }
        return [];
    }
}
