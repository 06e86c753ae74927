/*
 * Names the tabs of the upper sheet; their buttons follow this order.
 */
namespace Dornapel.Game.DevTools;

public enum DebugTab
{
    /// <summary>
    /// The first value, so it is the tab shown until another is chosen.
    /// </summary>
    Level,
    Look,
    Robots,
    More,
}
