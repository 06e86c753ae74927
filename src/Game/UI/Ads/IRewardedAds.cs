using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>The source of the advertisements that players watch for a reward.</summary>
public interface IRewardedAds
{
    /// <summary>Whether this player gets advertisements at all. If not, rewards that need one are not offered.</summary>
    bool IsServed { get; }

    /// <summary>Whether an advertisement is ready to be shown.</summary>
    bool IsReady { get; }

    /// <summary>Loads an advertisement, unless one is ready.</summary>
    /// <param name="placement">The name of the button or screen that will offer it.</param>
    void LoadRewardedAd(string placement)
    {
    }

    /// <summary>Shows an advertisement. If none is ready, tells the player and loads one.</summary>
    /// <param name="provider">Called if the advertisement was watched to its end.</param>
    /// <param name="shown">Told whether an advertisement is shown now. Not called for the second press of a double press.</param>
    void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement);
}
