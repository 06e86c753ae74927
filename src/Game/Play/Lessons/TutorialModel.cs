using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Play.Lessons;

/// <summary>One step of a lesson: the action that it asks for, which also ends it, and what is shown in the meantime.</summary>
public sealed record TutorialModel
{
    /// <summary>The swap to make.</summary>
    public (Square From, Square To)? Swap { get; init; }

    /// <summary>The special sweet to fire.</summary>
    public Square? Tap { get; init; }

    /// <summary>The booster to select, or to use if there is a <see cref="Target"/>.</summary>
    public Match3BoosterType Booster { get; init; }

    /// <summary>The square on which to use the selected booster.</summary>
    public Square? Target { get; init; }

    /// <summary>The square that the hand or the arrow points at.</summary>
    public Square? arrowPosition { get; init; }

    /// <summary>Whether the player has to press the baker's speech bubble.</summary>
    public bool HasBubbleToPress { get; init; }

    /// <summary>Whether the player may do anything. Any action then ends the step.</summary>
    public bool IsFree { get; init; }

    /// <summary>The squares that stay bright.</summary>
    public IReadOnlyList<Square> squarePositions { get; init; } = [];

    /// <summary>The sweet that the hand carries.</summary>
    public DropItemType itemType { get; init; }

    /// <summary>The rotation of the hand or the arrow, in degrees.</summary>
    public int arrowAngle { get; init; }

    /// <summary>The text key of what the baker says, or empty.</summary>
    public string bubbleTranslationKey { get; init; } = "";

    public bool highlightMoves { get; init; }

    public bool highlightTargets { get; init; }

    public bool skipVisible { get; init; }

    /// <summary>
    /// The delay in seconds between the previous step and this one. With 0, this one starts as soon as the board is at rest.
    /// </summary>
    public double NextTutorialWait { get; init; }

    /// <summary>The delay in seconds before anything is shown. Players may find the move by themselves.</summary>
    public double Delay { get; init; }

    /// <summary>The time in seconds after which the step ends by itself.</summary>
    public double Length { get; init; } = double.PositiveInfinity;

    /// <summary>Whether selecting this booster ends the step. None stands for putting a booster back.</summary>
    public bool EndsOnTaking(Match3BoosterType type)
    {
        // Unless the step is free, the player can only do what it asks for.
        if (!IsFree) return true;
        return type switch
        {
            Match3BoosterType.None => false,
            // A hint for a swap stays on the screen while one of these two is selected.
            Match3BoosterType.CrossCutter or Match3BoosterType.GasBurst => Swap is null,
            _ => true,
        };
    }
}
