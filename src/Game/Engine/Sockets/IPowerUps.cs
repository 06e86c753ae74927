using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Fires special sweets.</summary>
public interface IPowerUps
{
    /// <summary>Each propeller of this play brings a second one, and looks like it.</summary>
    bool CheckDoublePropellerActive => false;

    /// <summary>A special sweet would find something to do. Only a rainbow may look in vain.</summary>
    bool HasTargets(DropItemType type) => true;

    /// <summary>Keeps a special sweet that is still being formed from being fired.</summary>
    IDisposable SetMergeLock(MyBoardItemSquarePosition pos);

    /// <summary>Fires the special sweet of a square. False when it stayed on the board.</summary>
    bool UsePowerBoost(MyBoardItemSquarePosition pos);

    /// <summary>Fires a special sweet that was swapped with something.</summary>
    /// <param name="selectedType">What it was swapped with.</param>
    /// <param name="atEnd">Runs when its effect is over, for effects that take a while.</param>
    bool UsePowerBoost(MyBoardItemSquarePosition pos, DropItemType selectedType, Action? atEnd);

    /// <summary>Fires two special sweets together: the first was moved onto the second.</summary>
    void UseCombo(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition secondary);
}
