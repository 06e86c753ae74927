namespace Dornapel.Game.DevTools;

public enum CheatTab
{
    Player,
    Events,
    Home,

    /// <summary>The actions of all features.</summary>
    More,
}
