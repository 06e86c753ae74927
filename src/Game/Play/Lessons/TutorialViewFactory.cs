using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Play.Lessons;

/// <summary>Turns the lesson of a level file into steps. The kinds of lessons differ only in what their steps allow and show.</summary>
public static class TutorialViewFactory
{
    private const double HintDelay = 3;
    private const double MessageTime = 4;

    /// <summary>Creates the steps for a record: none if its kind is unknown, and two for a booster.</summary>
    public static IEnumerable<TutorialModel> Create(TutorialBaseData data)
    {
        var primary = SquareOf(data.primaryPosition);
        var secondary = SquareOf(data.secondaryPosition);
        var arrow = SquareOf(data.arrowPosition);
        var step = new TutorialModel
        {
            squarePositions = [.. data.positions.Select(SquareOf)],
            arrowAngle = data.arrowAngle,
            bubbleTranslationKey = $"Tutorial/{data.bubbleTranslationKey}",
            highlightMoves = data.highlightMoves,
            highlightTargets = data.highlightTargets,
            skipVisible = data.skipVisible,
            NextTutorialWait = data.CustomTutorialWait,
        };
        if (TutorialBaseData.Boosters.TryGetValue(data.tutorialType, out var booster)) return TakeAndUse(booster);
        return data.tutorialType switch
        {
            TutorialType.Swap => [TutorialSwap()],
            TutorialType.DoubleClick => [TutorialDoubleTab(primary)],
            TutorialType.ClickToContinue => [TutorialTapToContinue()],
            TutorialType.Temporary => [TutorialTapToContinue() with { IsFree = true, Length = MessageTime }],
            TutorialType.SwapHint => [Hint(TutorialSwap())],
            // This hint stores the sweet as its arrow position.
            TutorialType.DoubleClickHint => [Hint(TutorialDoubleTab(arrow))],
            _ => [],
        };

        // In a level file, the primary position is the square that the sweet moves to.
        TutorialModel TutorialSwap() => step with { Swap = (secondary, primary), itemType = data.itemType };

        TutorialModel TutorialDoubleTab(Square sweet) => step with { Tap = sweet, arrowPosition = arrow };

        TutorialModel TutorialTapToContinue() => step with { HasBubbleToPress = true };

        TutorialModel[] TakeAndUse(Match3BoosterType type) =>
        [
            new() { Booster = type, skipVisible = step.skipVisible, NextTutorialWait = step.NextTutorialWait },
            step with { Booster = type, Target = primary, arrowPosition = arrow, NextTutorialWait = 0 },
        ];
    }

    private static TutorialModel Hint(TutorialModel step) =>
        step with { IsFree = true, Delay = HintDelay, bubbleTranslationKey = "", squarePositions = [], skipVisible = false };

    private static Square SquareOf(TutorialPositionData? place)
    {
        place ??= new();
        return new(place.x, place.y);
    }
}
