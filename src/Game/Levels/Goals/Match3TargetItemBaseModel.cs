using Dornapel.Game.Board;

namespace Dornapel.Game.Levels;

/// <summary>One goal of a play.</summary>
public sealed class Match3TargetItemBaseModel(Match3TargetItemEnum type, int amount)
{
    public Match3TargetItemEnum Type { get; } = type;

    /// <summary>How many it takes. It grows when what it asks for grows on the board.</summary>
    public int Amount { get; internal set; } = amount;

    public int Current { get; internal set; }

    /// <summary>On their way here.</summary>
    public int Pending { get; internal set; }

    public int Left => Amount - Current;

    public bool IsMet => Current == Amount;

    /// <summary>There is room for more than what is in the air.</summary>
    public bool IsOpen => Current + Pending < Amount;
}
