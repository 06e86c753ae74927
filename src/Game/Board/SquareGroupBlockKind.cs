namespace Dornapel.Game.Board;

/// <summary>All that other rooms ask about a kind of block.</summary>
public sealed record SquareGroupBlockKind(SquareGroupBlockType Type)
{
    /// <summary>The goal that it counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    public bool RefusesMallet { get; init; }

    /// <summary>A flyer on its way counts as a hit already taken, so that the next one looks elsewhere.</summary>
    public bool CountsFlyers { get; init; }

    /// <summary>A sweet that is smashed beside it counts as one that was matched there.</summary>
    public bool GathersSweetsBeside { get; init; }

    /// <summary>Stirs when something goes off beside it.</summary>
    public bool ShakesNearBlasts { get; init; } = true;

    /// <summary>How much a propeller likes to come down on one of its squares.</summary>
    public Func<BlockAim, int> PropellerScore { get; init; } = aim => aim.Total;
}
