using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>A move that a robot considers, and its score. Only one of the three hints is set.</summary>
public sealed record CandySwapInfo
{
    public double Score { get; init; }

    /// <summary>Decides between moves whose main score is the same.</summary>
    public double SubScore { get; init; }

    /// <summary>Two special sweets to combine.</summary>
    public ComboHint? ComboHint { get; init; }

    /// <summary>A special sweet to set off.</summary>
    public MyBoardItemSquarePosition? PowerUpHint { get; init; }

    /// <summary>The direction in which the special sweet is swapped. Without a direction, it is tapped instead.</summary>
    public MyBoardItemSquarePosition PowerUpSwapDiff { get; init; }

    /// <summary>A match to make.</summary>
    public FittedHintTemplate? SwapHint { get; init; }
}
