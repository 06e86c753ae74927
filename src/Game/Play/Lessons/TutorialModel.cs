using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Play.Lessons;

/// <summary>One step of a lesson: what the player may do, which is what ends it, and what is shown meanwhile.</summary>
public sealed record TutorialModel
{
    private const double HintDelay = 3;
    private const double MessageTime = 4;

    /// <summary>The sweet that is to be swapped, and where to.</summary>
    public (Square From, Square To)? Swap { get; init; }

    /// <summary>The special sweet that is to be fired.</summary>
    public Square? Tap { get; init; }

    /// <summary>The booster that is to be taken into the hand,</summary>
    public Match3BoosterType Booster { get; init; }

    /// <summary>or that lies there and is to be used on this square.</summary>
    public Square? Target { get; init; }

    /// <summary>Where the hand points, when a square is to be pressed.</summary>
    public Square? Arrow { get; init; }

    /// <summary>The baker's words are to be pressed.</summary>
    public bool IsRead { get; init; }

    /// <summary>The player may do anything, and ends the step by it.</summary>
    public bool IsFree { get; init; }

    /// <summary>The squares that stay bright.</summary>
    public IReadOnlyList<Square> Lit { get; init; } = [];

    /// <summary>What the hand carries.</summary>
    public DropItemType Carried { get; init; }

    /// <summary>How far the hand or the arrow is turned.</summary>
    public int Angle { get; init; }

    /// <summary>The key of what the baker says; empty: nothing.</summary>
    public string Text { get; init; } = "";

    public bool ShowsMoves { get; init; }

    public bool ShowsTargets { get; init; }

    public bool CanSkip { get; init; }

    /// <summary>Seconds after the step before; 0: as soon as the board rests.</summary>
    public double Wait { get; init; }

    /// <summary>So long nothing is shown yet: the player may find out alone.</summary>
    public double Delay { get; init; }

    /// <summary>It ends by itself after so long.</summary>
    public double Length { get; init; } = double.PositiveInfinity;

    /// <summary>The steps that a record stands for: none when its kind is unknown, two for a booster.</summary>
    public static IEnumerable<TutorialModel> Read(TutorialBaseData data)
    {
        var (primary, secondary, arrow) = (SquareOf(data.primaryPosition), SquareOf(data.secondaryPosition), SquareOf(data.arrowPosition));
        var step = new TutorialModel
        {
            Lit = [.. data.positions.Select(SquareOf)],
            Angle = data.arrowAngle,
            Text = $"Tutorial/{data.bubbleTranslationKey}",
            ShowsMoves = data.highlightMoves,
            ShowsTargets = data.highlightTargets,
            CanSkip = data.skipVisible,
            Wait = data.CustomTutorialWait,
        };
        if (TutorialBaseData.Boosters.TryGetValue(data.tutorialType, out var booster))
            return
            [
                new() { Booster = booster, CanSkip = step.CanSkip, Wait = step.Wait },
                step with { Booster = booster, Target = primary, Arrow = arrow, Wait = 0 },
            ];
        return data.tutorialType switch
        {
            TutorialType.Swap => [step with { Swap = (secondary, primary), Carried = data.itemType }],
            TutorialType.DoubleClick => [step with { Tap = primary, Arrow = arrow }],
            TutorialType.ClickToContinue => [step with { IsRead = true }],
            TutorialType.Temporary => [step with { IsRead = true, IsFree = true, Length = MessageTime }],
            TutorialType.SwapHint => [Hint(step) with { Swap = (secondary, primary), Carried = data.itemType }],
            TutorialType.DoubleClickHint => [Hint(step) with { Tap = arrow, Arrow = arrow }],
            _ => [],
        };
    }

    /// <summary>Whether the step is over when this booster is taken into the hand; none: when one is put back.</summary>
    public bool EndsOnTaking(Match3BoosterType type) => !IsFree || type switch
    {
        Match3BoosterType.None => false,
        Match3BoosterType.CrossCutter or Match3BoosterType.GasBurst => Swap is null,
        _ => true,
    };

    private static TutorialModel Hint(TutorialModel step) => step with { IsFree = true, Delay = HintDelay, Text = "", Lit = [], CanSkip = false };

    private static Square SquareOf(TutorialPositionData? place)
    {
        place ??= new();
        return new(place.x, place.y);
    }
}
