using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>Special sweets went off.</summary>
/// <param name="Pos">Where.</param>
/// <param name="Type">The one that went off, or that was moved onto the other.</param>
/// <param name="Partner">The other one of a combination; else none.</param>
/// <param name="IsCreatedByCombo">A combination had made it: no use of its own.</param>
public readonly record struct PowerUpUse(
    MyBoardItemSquarePosition Pos, DropItemType Type, DropItemType Partner = DropItemType.None, bool IsCreatedByCombo = false)
{
    public bool IsCombo => Partner != DropItemType.None;
}
