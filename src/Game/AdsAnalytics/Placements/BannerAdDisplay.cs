using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Requests the banner for a screen. The banner stays when the screen closes.</summary>
public static class BannerAdDisplay
{
    extension(AdsMaster ads)
    {
        /// <summary>Requests the banner, unless it is shown or loading.</summary>
        public void AskForBanner(BannedAdPopupTypes placement)
        {
            if (!ads.IsLastStartBannerShowing || ads.Provider?.Banner.Status == AdStatus.LoadFailed)
                ads.ShowBannerAD(BannerAdPoss.Bottom, placement);
        }

        /// <summary>Requests the banner now, and again after the delay in case the first request failed.</summary>
        public void BannerAdDisplayAfterDelay(BannedAdPopupTypes placement, Clock clock, Life life, double afterDelay = 5)
        {
            ads.AskForBanner(placement);
            clock.After(afterDelay, () => ads.ShowBannerAD(BannerAdPoss.Bottom, placement), life);
        }
    }
}
