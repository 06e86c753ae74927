using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>A game without an ad network.</summary>
internal sealed class NoRewardedAds : IRewardedAds
{
    public bool IsReady => false;

    public void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement) => shown?.Invoke(false);
}
