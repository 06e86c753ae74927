namespace Dornapel.Game.UI;

/// <summary>Something that pays for a watched advertisement.</summary>
public interface IAdRewardProvider
{
    /// <summary>Asks <see cref="Ui.Ads"/> for an advertisement.</summary>
    void WatchAds();

    /// <summary>It was watched to its end: pay now, and only now.</summary>
    void GiveAdWatchReward();
}
