namespace Dornapel.Game.Engine;

/// <summary>The order in which things act after each move. In another order, levels would play differently.</summary>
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
