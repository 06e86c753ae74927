namespace Dornapel.Game.Board;

/// <summary>What a hit on a square comes from.</summary>
public enum TriggeredSourceType
{
    PowerBoost = 0,
    Neighbor = 1,
    Mallet = 2,
    Match = 3,
    Merge = 4,
    DropDestroy = 5,
    CandyCollectorTarget = 6,
    MultiColorBoosterImpect = 7,
}
