namespace Dornapel.Game.DevTools;

public enum CheatTab
{
    Player,
    Events,
    Home,

    /// <summary>All actions that have no place on another tab.</summary>
    More,
}
