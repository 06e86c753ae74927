namespace Dornapel.Game.Board;

/// <summary>The source of a hit on a square.</summary>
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
