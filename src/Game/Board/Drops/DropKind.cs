namespace Dornapel.Game.Board;

/// <summary>Everything that the rules need to know about a kind of drop.</summary>
public sealed record DropKind(DropItemType Type)
{
    /// <summary>The name of the drop's pictures and clips.</summary>
    public string Name { get; } = Type.ToString();

    /// <summary>The colour for matches, from 1 to 6. A plain sweet, its boomerang and its balloon share one. 0 matches nothing.</summary>
    public int Colour { get; init; }

    public bool CandyAffectedByPowerUp { get; init; }

    public bool AllowShuffle { get; init; }

    public bool AllowMultiColorBoosterSelection { get; init; }

    public bool IsPowerBoost { get; init; }

    /// <summary>Whether the drop leaves the board when it comes to rest on an exit.</summary>
    public bool LeavesAtExit { get; init; }

    /// <summary>Whether an area of the board is unfinished until all drops of this kind are gone or their goal is reached.</summary>
    public bool KeepsArea { get; init; }

    /// <summary>The goal that the drop counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Whether the drop flies to a target of its own choice when it is set off.</summary>
    public bool FliesOff { get; init; }

    /// <summary>Whether the drop rises, and hangs over a hole, while its goal is open.</summary>
    public bool Floats { get; init; }

    /// <summary>The score by which a propeller chooses its target. An open goal multiplies it.</summary>
    public int PropellerScore { get; init; }

    /// <summary>The value of a special sweet when hints compare combinations.</summary>
    public int Priority { get; init; }

    /// <summary>Whether the machine above a spawner shows a picture of the drop.</summary>
    public bool IsGeneratorType { get; init; }

    public bool IsCandyMatchable => Colour > 0;

    /// <summary>Whether the drop is a plain sweet, not a boomerang or a balloon of the same colour.</summary>
    public bool IsPlainColour => Type is >= DropItemType.BlueColor and <= DropItemType.RedColor;
}
