namespace Dornapel.Game.Board;

/// <summary>All that the rules ask about a kind of drop.</summary>
public sealed record DropKind(DropItemType Type)
{
    /// <summary>The name that its pictures and clips carry.</summary>
    public string Name { get; } = Type.ToString();

    /// <summary>1 to 6 for what matches by colour: a plain sweet, its boomerang and its balloon share one. 0 matches nothing.</summary>
    public int Colour { get; init; }

    public bool CandyAffectedByPowerUp { get; init; }

    public bool AllowShuffle { get; init; }

    public bool AllowMultiColorBoosterSelection { get; init; }

    public bool IsPowerBoost { get; init; }

    /// <summary>Leaves the board when it comes to rest on an exit.</summary>
    public bool LeavesAtExit { get; init; }

    /// <summary>An area of the board is not done while it holds one of these and their goal is open.</summary>
    public bool KeepsArea { get; init; }

    /// <summary>The goal that one of these counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Set off, it flies to a target of its own choice.</summary>
    public bool FliesOff { get; init; }

    /// <summary>While its goal is open it rises, and hangs over a hole.</summary>
    public bool Floats { get; init; }

    /// <summary>How much a propeller likes to hit it. An open goal makes it many times as much.</summary>
    public int PropellerScore { get; init; }

    /// <summary>How much a special sweet counts when hints compare combinations.</summary>
    public int Priority { get; init; }

    /// <summary>A machine over a spawner shows that it makes these.</summary>
    public bool IsGeneratorType { get; init; }

    public bool IsCandyMatchable => Colour > 0;

    /// <summary>A sweet that is nothing but its colour.</summary>
    public bool IsPlainColour => (int)Type == Colour;
}
