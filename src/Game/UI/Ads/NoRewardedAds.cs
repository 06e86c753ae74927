using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>A game that has no ad network yet.</summary>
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
