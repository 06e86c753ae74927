using Dornapel.Game.Board;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels.Data;

/// <summary>One step of a lesson.</summary>
public sealed class TutorialBaseData
{
    /// <summary>The kinds of step that teach a booster.</summary>
    public static readonly IReadOnlyDictionary<TutorialType, Match3BoosterType> Boosters = new Dictionary<TutorialType, Match3BoosterType>
    {
        [TutorialType.Mallet] = Match3BoosterType.TapBreaker,
        [TutorialType.MultiColorBoosterHammer] = Match3BoosterType.PowerGlove,
        [TutorialType.CrossBooster] = Match3BoosterType.CrossCutter,
        [TutorialType.BombBooster] = Match3BoosterType.GasBurst,
    };

    public TutorialType tutorialType { get; set; }

    /// <summary>The squares that stay lit.</summary>
    public List<TutorialPositionData> positions { get; set; } = [];

    /// <summary>The square that the sweet moves to, or the square to press.</summary>
    public TutorialPositionData? primaryPosition { get; set; }

    /// <summary>The square that the sweet comes from.</summary>
    public TutorialPositionData? secondaryPosition { get; set; }

    public TutorialPositionData? arrowPosition { get; set; }
    public int arrowAngle { get; set; }
    public TutorialPositionData? bubblePosition { get; set; }

    /// <summary>The key of the text, without the "Tutorial/" that all of them start with.</summary>
    public string bubbleTranslationKey { get; set; } = "";

    public bool highlightTargets { get; set; }
    public bool highlightMoves { get; set; }
    public bool skipVisible { get; set; } = true;

    /// <summary>The sweet that the hand carries.</summary>
    public DropItemType itemType { get; set; }

    /// <summary>
    /// The delay in seconds between the previous step and this one. With 0, this one starts as soon as the board is at rest.
    /// </summary>
    public float CustomTutorialWait { get; set; }

    /// <summary>The squares that the step needs on the board. Its other positions may lie outside.</summary>
    public IEnumerable<TutorialPositionData> FindNeededSquares() => tutorialType switch
    {
        TutorialType.Swap or TutorialType.SwapHint => [primaryPosition ?? new(), secondaryPosition ?? new()],
        TutorialType.DoubleClickHint => [arrowPosition ?? new()],
        TutorialType.DoubleClick => [primaryPosition ?? new()],
        _ when Boosters.ContainsKey(tutorialType) => [primaryPosition ?? new()],
        _ => [],
    };
}
