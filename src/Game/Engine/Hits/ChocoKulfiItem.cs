using Dornapel.Game.Board;

namespace Dornapel.Game.Engine;

/// <summary>A piece that lies in the ice on the ground, under one square or more.</summary>
public sealed class ChocoKulfiItem(int guid, string name, IReadOnlyList<MyBoardItemSquarePosition> squares) : BoardItem(guid)
{
    public override string Name => name;

    public MyBoardItemSquarePosition BasePosition { get; } = squares[0];

    public IReadOnlyList<MyBoardItemSquarePosition> TemplatePositions { get; } = squares;
}
