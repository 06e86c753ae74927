using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Play.Lessons;

/// <summary>One step of a lesson: what the player may do, which is what ends it, and what is shown meanwhile.</summary>
public sealed record TutorialModel
{
    /// <summary>The sweet that is to be swapped, and where to.</summary>
    public (Square From, Square To)? Swap { get; init; }

    /// <summary>The special sweet that is to be fired.</summary>
    public Square? Tap { get; init; }

    /// <summary>The booster that is to be taken into the hand,</summary>
    public Match3BoosterType Booster { get; init; }

    /// <summary>or that lies there and is to be used on this square.</summary>
    public Square? Target { get; init; }

    /// <summary>Where the hand points, when a square is to be pressed.</summary>
    public Square? arrowPosition { get; init; }

    /// <summary>The baker's words are to be pressed.</summary>
    public bool IsRead { get; init; }

    /// <summary>The player may do anything, and ends the step by it.</summary>
    public bool IsFree { get; init; }

    /// <summary>The squares that stay bright.</summary>
    public IReadOnlyList<Square> squarePositions { get; init; } = [];

    /// <summary>What the hand carries.</summary>
    public DropItemType itemType { get; init; }

    /// <summary>How far the hand or the arrow is turned.</summary>
    public int arrowAngle { get; init; }

    /// <summary>The key of what the baker says; empty: nothing.</summary>
    public string bubbleTranslationKey { get; init; } = "";

    public bool highlightMoves { get; init; }

    public bool highlightTargets { get; init; }

    public bool skipVisible { get; init; }

    /// <summary>Seconds after the step before; 0: as soon as the board rests.</summary>
    public double NextTutorialWait { get; init; }

    /// <summary>So long nothing is shown yet: the player may find out alone.</summary>
    public double Delay { get; init; }

    /// <summary>It ends by itself after so long.</summary>
    public double Length { get; init; } = double.PositiveInfinity;

    /// <summary>Whether the step is over when this booster is taken into the hand; none: when one is put back.</summary>
    public bool EndsOnTaking(Match3BoosterType type) => !IsFree || type switch
    {
        Match3BoosterType.None => false,
        Match3BoosterType.CrossCutter or Match3BoosterType.GasBurst => Swap is null,
        _ => true,
    };
}
