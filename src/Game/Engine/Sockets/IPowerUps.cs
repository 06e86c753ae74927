using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Fires special sweets.</summary>
public interface IPowerUps
{
    /// <summary>Whether every propeller of this play sends out another one. Such propellers have a picture of their own.</summary>
    bool CheckDoublePropellerActive => false;

    /// <summary>Whether a special sweet would have any effect. Only a rainbow may have none.</summary>
    bool HasTargets(DropItemType type) => true;

    /// <summary>Keeps a special sweet from being fired while it is still forming.</summary>
    IDisposable SetMergeLock(MyBoardItemSquarePosition pos);

    /// <summary>Fires the special sweet of a square. Returns false if it stayed on the board.</summary>
    bool UsePowerBoost(MyBoardItemSquarePosition pos);

    /// <summary>Fires a special sweet that was swapped with something.</summary>
    /// <param name="selectedType">The type that it was swapped with.</param>
    /// <param name="atEnd">Called only by a rainbow, when it destroys the sweets.</param>
    bool UsePowerBoost(MyBoardItemSquarePosition pos, DropItemType selectedType, Action? atEnd);

    /// <summary>Fires two special sweets together: the first was moved onto the second.</summary>
    void UseCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary);
}
