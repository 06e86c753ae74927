using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A show that offers to double what it has brought, for an advertisement.</summary>
public abstract class DoublingShow : RewardShow, IAdRewardProvider
{
    public TextButton WatchAdButton { get; }

    protected Granted Granted { get; }

    /// <summary>One for each reward, in their order.</summary>
    protected abstract IReadOnlyList<RewardCell> Cells { get; }

    /// <summary>There is an advertisement, and nothing is doubled yet.</summary>
    protected bool CanDouble => !Granted.IsDoubled && Ui.Ads.IsReady;

    /// <param name="heart">Where the rays come from.</param>
    protected DoublingShow(Ui ui, Granted granted, Vector2 heart, float buttonWidth) : base(ui, granted.Rewards, heart)
    {
        Granted = granted;
        WatchAdButton = Scenery.Add(new TextButton(Stage, Tint.Blue, ui.Texts["Rewards/Double"], buttonWidth, 136, ui.Art["shop/WatchAd"])
        {
            IsVisible = false,
            Scale = 0,
            Rest = 1,
            Order = 1,
        });
        WatchAdButton.Pressed += WatchAds;
    }

    public void WatchAds() => Ui.Ads.ShowRewardedAd(this, null, WatchAdTypes.DailyQuest);

    public virtual void GiveAdWatchReward()
    {
        // It pays even when the show is gone by now: the player has watched.
        if (!Ui.Game.Rewards.Double(Granted) || !IsOpen || IsLeaving) return;
        Withheld.Hold(Granted.Rewards);
        WatchAdButton.IsSolid = false;
        WatchAdButton.Shrink(0, 0.2, AutoEase.BackIn);
        Stage.Sound("ChestOpenClip");
        foreach (var (i, cell) in Cells.Index())
        {
            cell.ShowView(Granted.Rewards[i]);
            cell.Grow(1.35f, 0.12).Then().Shrink(1, 0.3, AutoEase.BackOut);
            Ui.ItemMover.PlayHitParticle(cell.ToSurface(cell.Size / 2));
        }
    }
}
