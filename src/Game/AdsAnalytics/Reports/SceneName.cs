namespace Dornapel.Game.AdsAnalytics;

/// <summary>The scene in which a reported screen opens.</summary>
public enum SceneName
{
    Home = 0,
    Gameplay = 1,
}
