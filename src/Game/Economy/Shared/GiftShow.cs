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
/// A closed gift that opens when the player presses it. The rewards hover above it until the player collects them, or doubles them for
/// an advertisement. They have been granted before the show starts.
/// </summary>
public abstract class GiftShow : RewardShow, IAdRewardProvider
{
    /// <summary>The point at which the rewards come out of the gift.</summary>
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
        List<RewardCell> gifts = [];
        foreach (var reward in granted.Rewards) gifts.Add(Body.Add(new RewardCell(ui, reward, arch.Size) { Place = Mouth, Scale = 0 }));
        Gifts = gifts;
        CollectBtn = new TextButton(Stage, Tint.Green, collect, 430, 140) { IsMain = true, Name = "Collect" };
        CollectBtn.Pressed += ClaimReward;
        WatchadBtn = ui.Button(Texts["Rewards/Double"], WatchAds, width: 430, icon: "shop/WatchAd");
        buttons = Body.Add(new Row(Gap.Large, CollectBtn, WatchadBtn) { Place = new(540, 1660), IsVisible = false, Scale = 0 });
    }

    public virtual void WatchAds() => Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DoubleReward);

    public void GiveAdWatchReward()
    {
        // The player has watched the advertisement, so it pays even if the show has closed.
        var isDoubled = Ui.Game.Rewards.Double(granted);
        if (!isDoubled) return;
        OnDoubled();
        if (!IsOpen || IsLeaving) return;
        // The granted rewards are now the doubled ones.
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
        CollectBtn.IsSolid = false;
        WatchadBtn.IsSolid = false;
        buttons.Shrink(0, 0.3, AutoEase.BackIn);
        PlayExit();
        Leave(granted.Rewards, Fly);
    }

    /// <summary>Replaces the closed gift with the open one.</summary>
    protected abstract void ShowOpened();

    protected abstract void PlayExit();

    protected virtual void OnDoubled()
    {
    }

    protected void OpenUp()
    {
        if (IsOpened) return;
        IsOpened = true;
        ShowOpened();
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

    // Once the gift is open, Escape collects the rewards. A stray press doesn't, so that the player can still double them.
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
            // The empty move ends the cell's earlier one.
            var motion = flight.Adopt(cell).Begin().MoveBy(0, 0, 0).Wait(i * 0.15).Then(() => Stage.Sound("PowerTrail"));
            var target = Ui.ItemMover.FlightTargets.For(cell.Reward.SelectRewardType, flight.Underway);
            flight.Send(motion, cell, target, seconds: 1, AutoEase.QuadIn);
        }
        return [];
    }
}
