using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The ice on the ground, and the pieces under it. The ice takes the hits that nothing on top of it has taken.</summary>
public interface IHiddenPieces
{
    /// <summary>The pieces, in the order in which they were added.</summary>
    IReadOnlyList<ChocoKulfiItem> ChocoKulfis { get; }

    TriggeredCandyResultEnum DecreaseIceDurability(Hit hit);

    /// <summary>The layer of ice on a square, or null.</summary>
    BoardCandyObstacleItemModel? GetIceObstacle(MyBoardItemSquarePosition pos);

    /// <summary>Whether a piece lies on a square, with or without ice over it.</summary>
    bool ContainsChocoKulfi(MyBoardItemSquarePosition pos);

    /// <summary>Whether a piece is covered completely.</summary>
    bool IsHidden(ChocoKulfiItem piece);
}
