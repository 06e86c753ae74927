using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A soap bubble that drifts across the home screen. The player gets its contents for watching an advertisement.</summary>
public sealed class AdBubble : SpriteButton, IAdRewardProvider
{
    private const float Diameter = 230;

    /// <summary>The unit in which the path and the speed are measured. The stage is 22 units high.</summary>
    private const float WorldUnit = Stage.Height / 22f;

    private const float Speed = 5 * WorldUnit;
    private const float Amplitude = WorldUnit;
    private const float PathY = Stage.Height * 0.33f;

    public bool IsCollected { get; private set; }

    private readonly Ui ui;
    private readonly RewardList itemAmountPair;
    private readonly Func<bool> isHomeInFront;
    private bool isStopped;

    /// <param name="reward">The contents of the bubble. A bubble with a star pays exactly one star.</param>
    /// <param name="isHomeInFront">While this is false, the bubble is hidden.</param>
    public AdBubble(Ui ui, RewardList reward, Func<bool> isHomeInFront) : base(ui.Art["effects/Bubble"])
    {
        this.ui = ui;
        this.isHomeInFront = isHomeInFront;
        itemAmountPair = HasStar(reward) ? [new(RewardTypes.Star, 1)] : reward;
        var initialPosition = new Vector2(Stage.Width + Diameter / 2, PathY);
        Name = "Ad bubble";
        Size = new(Diameter);
        Place = initialPosition;
        Content.Add(new RewardCell(ui, itemAmountPair.First(), Diameter * 0.56f));
        Content.Add(ui.Picture("shop/WatchAd", 92)).Place = new(76, -76);
        Pressed += WatchAds;
        ui.Stage.Clocks.Game.Run(Drift(), Life);
    }

    public void WatchAds()
    {
        if (ui.Game.InternetConnection.IsInternetOff) ui.Toast(ToastMessage.Offline);
        else if (!IsCollected) ui.Ads.ShowRewardedAd(this, isShown => isStopped = isShown, WatchAdTypes.Bubble);
    }

    public void GiveAdWatchReward()
    {
        IsCollected = true;
        IsSolid = false;
        var granted = ui.Game.Rewards.Grant(itemAmountPair);
        if (HasStar(itemAmountPair)) ui.ItemMover.MoveStars(1, this, WatchAdTab.StarSound);
        else ui.Rewards.FlyToCounters(granted);
        Shrink(0, 0.25, AutoEase.BackIn).Then(Remove);
    }

    private static bool HasStar(RewardList reward) => reward.First().SelectRewardType == RewardTypes.Star;

    private IEnumerable<Wait> Drift()
    {
        for (var age = 0.0; X > -Diameter / 2; age += Clock.Frame)
        {
            yield return Wait.Frames(1);
            ShowHide();
            // The bubble drifts on once the advertisement no longer blocks the input.
            if (IsVisible && !ui.Input.Blocks.Any) isStopped = false;
            if (IsCollected) yield break;
            if (!isStopped) Place = new(X - Speed * (float)Clock.Frame, PathY + Amplitude * (float)Math.Sin(age));
        }
        Remove();
    }

    private void ShowHide() => IsVisible = isHomeInFront();
}
