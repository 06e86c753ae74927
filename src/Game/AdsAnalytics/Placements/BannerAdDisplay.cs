using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>How a screen asks for the banner. It stays when the screen goes.</summary>
public static class BannerAdDisplay
{
    extension(AdsMaster ads)
    {
        /// <summary>Unless it is there, or on its way.</summary>
        public void AskForBanner(BannedAdPopupTypes placement)
        {
            if (!ads.IsLastStartBannerShowing || ads.Provider?.Banner.Status == AdStatus.LoadFailed)
                ads.ShowBannerAD(BannerAdPoss.Bottom, placement);
        }

        /// <summary>Now, and once more after a while, in case that the first time came to nothing.</summary>
        public void BannerAdDisplayAfterDelay(BannedAdPopupTypes placement, Clock clock, Life life, double afterDelay = 5)
        {
            ads.AskForBanner(placement);
            clock.After(afterDelay, () => ads.ShowBannerAD(BannerAdPoss.Bottom, placement), life);
        }
    }
}
