namespace Dornapel.Game.AdsAnalytics;

/// <summary>Where a reported screen is seen.</summary>
public enum SceneName
{
    Home = 0,
    Gameplay = 1,
}
