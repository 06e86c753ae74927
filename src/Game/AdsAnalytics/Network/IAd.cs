namespace Dornapel.Game.AdsAnalytics;

/// <summary>An advertisement, from the moment it is requested. Disposing of it removes it from the screen.</summary>
public interface IAd : IDisposable
{
    /// <summary>Whether the advertisement is loaded and unused. A full-screen advertisement can be shown only once.</summary>
    bool CanShow { get; }

    /// <param name="position">Only used by banners.</param>
    void Show(BannerAdPoss position = BannerAdPoss.Center);

    /// <summary>Hides a banner, which stays loaded.</summary>
    void Hide();
}
