/*
 * Gives each source the bit at its enum number, so those numbers must stay distinct and below 32.
 */
namespace Dornapel.Game.Board;

/// <summary>A set of <see cref="TriggeredSourceType"/>.</summary>
[Flags]
public enum HitSources
{
    None = 0,
    PowerBoost = 1 << TriggeredSourceType.PowerBoost,
    Neighbor = 1 << TriggeredSourceType.Neighbor,
    Mallet = 1 << TriggeredSourceType.Mallet,
    Match = 1 << TriggeredSourceType.Match,
    Merge = 1 << TriggeredSourceType.Merge,
    DropDestroy = 1 << TriggeredSourceType.DropDestroy,
    CandyCollectorTarget = 1 << TriggeredSourceType.CandyCollectorTarget,
    MultiColorBoosterImpect = 1 << TriggeredSourceType.MultiColorBoosterImpect,
    /// <summary>
    /// All bits are set, including those without a name here.
    /// </summary>
    Any = -1,
}
