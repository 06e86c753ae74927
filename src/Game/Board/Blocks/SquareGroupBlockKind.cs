using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Board;

/// <summary>
/// Everything that other rooms need to know about a kind of block. The defaults suit most kinds, so a new one sets only what differs.
/// </summary>
public sealed record SquareGroupBlockKind(SquareGroupBlockType Type)
{
    /// <summary>The name of the block's pictures and clips.</summary>
    public string Name { get; } = Type.ToString();

    /// <summary>
    /// The squares that the block covers, as steps from its main square. Not used for blocks whose squares the level file describes, such
    /// as lines and collectors.
    /// </summary>
    public IReadOnlyList<MyBoardItemSquarePosition> Shape { get; init; } = SquareOfFour;

    /// <summary>The block has a look for each number of hits left, up to this maximum.</summary>
    public int MaxLooks { get; init; } = int.MaxValue;

    /// <summary>The kinds of hit that the block takes.</summary>
    public HitSources Accepts { get; init; }

    /// <summary>Whether a bomb or rocket counts only once, however many squares of the block it reaches.</summary>
    public bool CountsEffectsOnce { get; init; }

    /// <summary>The minimum time between two hits that count, in seconds.</summary>
    public double TriggerDelay { get; init; }

    /// <summary>The goal that the block counts for.</summary>
    public Match3TargetItemEnum Goal { get; init; }

    /// <summary>Whether every hit releases an item for the goal. Otherwise only the last hit does.</summary>
    public bool GivesEachHit { get; init; }

    /// <summary>Whether the player can't use a mallet here, even if <see cref="Accepts"/> contains it.</summary>
    public bool RefusesMallet { get; init; }

    /// <summary>Whether a flyer on its way already counts as a hit, so that the next flyer may choose another target.</summary>
    public bool CountsFlyers { get; init; }

    /// <summary>Whether flyers also aim at the block when only a collector wants its items.</summary>
    public bool FeedsCollectors { get; init; }

    /// <summary>Whether a sweet that is smashed beside the block counts as one that was matched there.</summary>
    public bool GathersSweetsBeside { get; init; }

    /// <summary>Whether the block doesn't react to a press.</summary>
    public bool IgnoresPress { get; init; }

    /// <summary>Whether the block shakes when something explodes beside it.</summary>
    public bool ShakesNearBlasts { get; init; } = true;

    /// <summary>The score by which a propeller chooses one of the block's squares.</summary>
    public Func<BlockAim, int> PropellerScore { get; init; } = aim => aim.OtherScore;

    /// <summary>How far above the middle of the block flyers land, in squares; null if they land on the square that they aim at.</summary>
    public double? LandingHeight { get; init; }

    private static readonly MyBoardItemSquarePosition[] SquareOfFour = [Self, Right, Down, BottomRight];
}
