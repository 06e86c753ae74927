using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Makes room for a banner at the top or bottom by shrinking the whole surface. So the banner covers nothing, and no screen has to
/// know about it.
/// </summary>
public sealed class BannerAdMarginSpace(Ui ui, AdsMaster ads)
{
    /// <summary>The height of the banner in units of the surface: 7% of the height of the surface and the banner together.</summary>
    public const float Room = Stage.Height * 0.07f / 0.93f;

    public void Start(Life life)
    {
        ui.Game.Vexo_GameDelegates.onBannerAdViewRefresh.Listen(Refresh, life);
        // A purchase or a loaded save may have removed the advertisements.
        ui.Game.GameDelegates.onAnyPurchase.Listen(Refresh, life);
        ui.Game.Vexo_GameDelegates.onUserDataChaged.Listen(Refresh, life);
        ui.PanelClosed.Listen(_ => Refresh(), life);
    }

    public void Refresh()
    {
        if (ads.Provider?.Banner is not { } banner) return;
        if (!banner.IsAllowed) ads.HideStartBannerAD();
        var room = banner.BannerAdVisiblity == AdStatus.Show ? Room : 0;
        ui.Stage.Margin = banner.LastAdaptiveBannerAdPoss switch
        {
            BannerAdPoss.Top => (room, 0),
            BannerAdPoss.Bottom => (0, room),
            _ => (0, 0),
        };
    }
}
