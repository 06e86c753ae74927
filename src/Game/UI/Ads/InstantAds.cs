using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Advertisements that take no time and always pay, for small scenes and tests.</summary>
public sealed class InstantAds : IRewardedAds
{
    public bool IsServed => true;

    public bool IsReady => true;

    public void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement)
    {
        shown?.Invoke(true);
        provider.GiveAdWatchReward();
    }
}
