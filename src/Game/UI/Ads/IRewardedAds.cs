using Dornapel.Game.Foundation;

namespace Dornapel.Game.UI;

/// <summary>Where screens get the advertisements that a player asks for.</summary>
public interface IRewardedAds
{
    /// <summary>Whether this player ever gets any. What can be had for nothing else is not offered without them.</summary>
    bool IsServed { get; }

    /// <summary>Whether there is one to show. An offer to watch one is made only then.</summary>
    bool IsReady { get; }

    /// <summary>Sees to it that one will be ready, unless it is.</summary>
    /// <param name="placement">Who is going to offer it.</param>
    void LoadRewardedAd(string placement)
    {
    }

    /// <summary>If there is none, the player is told, and another is asked for.</summary>
    /// <param name="provider">Is told when the advertisement has paid; never when it has not.</param>
    /// <param name="shown">Hears whether one is being shown now. A double press is one request.</param>
    void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement);
}
