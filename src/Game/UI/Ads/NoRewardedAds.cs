using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Used while no ad network is plugged in. It behaves as if the first advertisement were still loading.</summary>
internal sealed class NoRewardedAds(Ui ui) : IRewardedAds
{
    public bool IsServed => true;

    public bool IsReady => false;

    public void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement)
    {
        ui.Toast(ToastMessage.AdsNotReady);
        shown?.Invoke(false);
    }
}
