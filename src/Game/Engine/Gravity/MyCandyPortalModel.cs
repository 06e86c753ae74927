using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A portal. Items that would fall out of its entrance square come in above its exit square.</summary>
public sealed record MyCandyPortalModel(MyBoardItemSquarePosition InPosition, MyBoardItemSquarePosition OutPosition)
{
    public override string ToString() => $"[{InPosition},{OutPosition}]";
}
