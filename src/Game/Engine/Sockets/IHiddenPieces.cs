using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The ice on the ground and what lies in it. It takes the hits that nothing above it took.</summary>
public interface IHiddenPieces
{
    /// <summary>In the order in which they were put there.</summary>
    IReadOnlyList<ChocoKulfiItem> ChocoKulfis { get; }

    TriggeredCandyResultEnum DecreaseIceDurability(Hit hit);

    /// <summary>The layer of ice on a square; null where there is none.</summary>
    BoardCandyObstacleItemModel? GetIceObstacle(MyBoardItemSquarePosition pos);

    /// <summary>A piece lies under the ice here.</summary>
    bool ContainsChocoKulfi(MyBoardItemSquarePosition pos);

    /// <summary>Nothing of a piece is to be seen through what lies over it.</summary>
    bool IsHidden(ChocoKulfiItem piece);
}
