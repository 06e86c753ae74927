namespace Dornapel.Game.Board;

/// <summary>What became of a hit.</summary>
public enum TriggeredCandyResultEnum
{
    /// <summary>Nothing here takes hits: whatever lies below may take it.</summary>
    Pass = 0,
    Hit = 1,

    /// <summary>Something is here, and refused the hit.</summary>
    Deny = 2,
}
