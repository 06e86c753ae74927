using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>What would fall out of the first square comes in above the second.</summary>
public sealed record MyCandyPortalModel(MyBoardItemSquarePosition InPosition, MyBoardItemSquarePosition OutPosition)
{
    public override string ToString() => $"[{InPosition},{OutPosition}]";
}
