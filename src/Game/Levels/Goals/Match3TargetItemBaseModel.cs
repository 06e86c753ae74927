using Dornapel.Game.Board;

namespace Dornapel.Game.Levels;

/// <summary>One goal of a play.</summary>
public sealed class Match3TargetItemBaseModel(Match3TargetItemEnum type, int amount)
{
    public Match3TargetItemEnum Type { get; } = type;

    /// <summary>The number of items to collect. It grows when more of them appear on the board.</summary>
    public int Amount { get; internal set; } = amount;

    public int Current { get; internal set; }

    /// <summary>The number of items on their way.</summary>
    public int Pending { get; internal set; }

    public int Left => Amount - Current;

    public bool IsMet => Current == Amount;

    /// <summary>Whether the goal needs more than the items that are on their way.</summary>
    public bool IsOpen => Current + Pending < Amount;
}
