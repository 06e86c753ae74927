using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Board;

/// <summary>All that other rooms ask about a kind of block, and what most kinds live by. A new kind states only what differs.</summary>
public sealed record SquareGroupBlockKind(SquareGroupBlockType Type)
{
    /// <summary>The name that its pictures and clips carry.</summary>
    public string Name { get; } = Type.ToString();

    /// <summary>
    /// The squares that it covers, as steps from its main square. Lines, boxes and collectors have a shape of their own each.
    /// </summary>
    public IReadOnlyList<MyBoardItemSquarePosition> Shape { get; init; } = SquareOfFour;

    /// <summary>There is a picture for each number of hits left, up to this one.</summary>
    public int MostLooks { get; init; } = int.MaxValue;

    /// <summary>Which hits it takes.</summary>
    public HitSources Accepts { get; init; }

    /// <summary>One bomb or rocket counts once, however many of its squares it reaches.</summary>
    public bool CountsEffectsOnce { get; init; }

    /// <summary>Seconds between two hits that count.</summary>
    public double TriggerDelay { get; init; }

    /// <summary>The goal that it counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Every hit sets one thing for the goal free. Without this, only the last hit does.</summary>
    public bool GivesEachHit { get; init; }

    public bool RefusesMallet { get; init; }

    /// <summary>A flyer on its way counts as a hit already taken, so that the next one looks elsewhere.</summary>
    public bool CountsFlyers { get; init; }

    /// <summary>Flyers also go for it when only a collector wants what it gives.</summary>
    public bool FeedsCollectors { get; init; }

    /// <summary>A sweet that is smashed beside it counts as one that was matched there.</summary>
    public bool GathersSweetsBeside { get; init; }

    /// <summary>A press leaves it as it is.</summary>
    public bool IgnoresPress { get; init; }

    /// <summary>Stirs when something goes off beside it.</summary>
    public bool ShakesNearBlasts { get; init; } = true;

    /// <summary>How much a propeller likes to come down on one of its squares.</summary>
    public Func<BlockAim, int> PropellerScore { get; init; } = aim => aim.Total;

    private static readonly MyBoardItemSquarePosition[] SquareOfFour = [Self, Right, Down, BottomRight];

    /// <summary>Flyers come down so far above its middle; null: on the square that they aim at.</summary>
    public double? LandingHeight { get; init; }
}
