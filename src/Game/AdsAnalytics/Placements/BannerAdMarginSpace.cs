using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// Makes room for a banner at the upper or lower edge: the scene and all panels step back as one piece. So the banner covers
/// nothing, and no screen has to know of it.
/// </summary>
public sealed class BannerAdMarginSpace(Ui ui, AdsMaster ads)
{
    /// <summary>Of the surface's height.</summary>
    public const float Share = 0.07f;

    private const float Side = Stage.Width * Share / 2;

    private Node[] frame = [];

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
        var position = banner.LastAdaptiveBannerAdPoss;
        var needsRoom = banner.BannerAdVisiblity == AdStatus.Show && position is BannerAdPoss.Top or BannerAdPoss.Bottom;
        if (!needsRoom && frame.Length == 0) return;
        foreach (var layer in (Node[])[ui.SceneLayer, ui.PanelLayer])
        {
            layer.Scale = needsRoom ? 1 - Share : 1;
            layer.Place = needsRoom ? new(Side, position == BannerAdPoss.Top ? Stage.Height * Share : 0) : default;
        }
        foreach (var edge in frame) edge.Remove();
        frame = needsRoom ? [Edge(0), Edge(Stage.Width - Side)] : [];
    }

    private Dim Edge(float x) =>
        ui.CoverLayer.Add(new Dim { Colour = Colour.Of("#2a0a30"), Size = new(Side, Stage.Height), Pivot = default, X = x, Order = -1000 });
}
