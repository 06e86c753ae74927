namespace Dornapel.Game.UI;

/// <summary>Rewards the player for watching an advertisement.</summary>
public interface IAdRewardProvider
{
    /// <summary>Asks <see cref="Ui.Ads"/> for an advertisement.</summary>
    void WatchAds();

    /// <summary>Pays the reward. Called only after the advertisement was watched to its end.</summary>
    void GiveAdWatchReward();
}
