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
        var topLeft = squares[0];
        var bottomRight = squares[^1];
        Width = bottomRight.SquareCol - topLeft.SquareCol + 1;
        // Rows are counted upwards.
        Heigth = topLeft.SquareRow - bottomRight.SquareRow + 1;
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
