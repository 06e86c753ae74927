namespace Dornapel.Game.Engine;

/// <summary>The order in which things act after each move. Boards depend on it.</summary>
public enum MoveOrder
{
    Boosters,
    YellowJelly,
    DiamondRings,
    BalanceChests,
    LevelLog,
    LetterBoxes,
    Balloons,
    IceFreezers,
    Belts,

    /// <summary>For everything whose order doesn't matter.</summary>
    Last,
}
