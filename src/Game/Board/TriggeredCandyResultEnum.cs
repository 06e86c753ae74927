namespace Dornapel.Game.Board;

/// <summary>The result of a hit.</summary>
public enum TriggeredCandyResultEnum
{
    /// <summary>Nothing here takes the hit, so whatever lies below may take it.</summary>
    Pass = 0,
    Hit = 1,

    /// <summary>Something here refused the hit.</summary>
    Deny = 2,
}
