using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A portal. Items in its entrance square fall on into its exit square.</summary>
public sealed record MyCandyPortalModel(MyBoardItemSquarePosition InPosition, MyBoardItemSquarePosition OutPosition)
{
    public override string ToString() => $"[{InPosition},{OutPosition}]";
}
