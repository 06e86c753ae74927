namespace Dornapel.Game.AdsAnalytics;

/// <summary>One advertisement of a network, from the moment it is asked for. Disposing of it takes it off the screen.</summary>
public interface IAd : IDisposable
{
    /// <summary>It is loaded and not used up. One that fills the screen is shown only once.</summary>
    bool CanShow { get; }

    /// <param name="position">Matters to a banner only.</param>
    void Show(BannerAdPoss position = BannerAdPoss.Center);

    /// <summary>A banner leaves the screen, and stays loaded.</summary>
    void Hide();
}
