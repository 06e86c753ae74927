using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A tray that collects items that the goals no longer need, and goes when it is full. Hits don't harm it.</summary>
public sealed class CandyCollectorBlockModel : SquareGroupBlockModel
{
    public Match3TargetItemEnum TargetType { get; }

    public int Width { get; }

    public int Heigth { get; }

    public CandyCollectorBlockModel(
        Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, Match3TargetItemEnum targetType, int amount)
        : base(level, SquareGroupBlockType.CandyCollectorBlock, squares)
    {
        TargetType = targetType;
        Width = squares[^1].SquareCol - squares[0].SquareCol + 1;
        Heigth = squares[0].SquareRow - squares[^1].SquareRow + 1;
        Durability = amount;
    }

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        base.AnimateDestroy(hit, startFall);
        Playing!.AtEnd(() =>
        {
            foreach (var pos in TemplatePositions) Level.Matches.CheckLocalMatch(pos);
        });
    }
}
