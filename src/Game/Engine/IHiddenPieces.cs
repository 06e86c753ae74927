using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>The ice on the ground and what lies in it. It takes the hits that nothing above it took.</summary>
public interface IHiddenPieces
{
    TriggeredCandyResultEnum DecreaseIceDurability(Hit hit);

    /// <summary>The layer of ice on a square; none where there is none.</summary>
    ObstacleItemType GetIceObstacle(MyBoardItemSquarePosition pos);

    /// <summary>A piece lies under the ice here.</summary>
    bool ContainsChocoKulfi(MyBoardItemSquarePosition pos);
}
