namespace Dornapel.Game.DevTools;

public enum CheatTab
{
    Player,
    Events,
    Home,

    /// <summary>All that the features have brought.</summary>
    More,
}
