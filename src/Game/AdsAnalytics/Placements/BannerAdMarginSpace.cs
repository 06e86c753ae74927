using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Makes room for a banner at the upper or lower edge: the whole surface steps back as one piece. So the banner covers nothing,
/// and no screen has to know of it.
/// </summary>
public sealed class BannerAdMarginSpace(Ui ui, AdsMaster ads)
{
    /// <summary>In units of the surface: 7 % of all that is seen then.</summary>
    public const float Room = Stage.Height * 0.07f / 0.93f;

    public void Start(Life life)
    {
        ui.Game.Vexo_GameDelegates.onBannerAdViewRefresh.Listen(Refresh, life);
        // A game without advertisements may have been bought, or have come with a save.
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
            _ => default,
        };
    }
}
