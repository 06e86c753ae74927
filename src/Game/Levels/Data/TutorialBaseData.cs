using Dornapel.Game.Board;

namespace Dornapel.Game.Levels.Data;

/// <summary>One step of a lesson.</summary>
public sealed class TutorialBaseData
{
    public TutorialType tutorialType { get; set; }

    /// <summary>The squares that stay lit.</summary>
    public List<TutorialPositionData> positions { get; set; } = [];

    public TutorialPositionData? primaryPosition { get; set; }
    public TutorialPositionData? secondaryPosition { get; set; }
    public TutorialPositionData? arrowPosition { get; set; }
    public int arrowAngle { get; set; }
    public TutorialPositionData? bubblePosition { get; set; }

    /// <summary>Without the "Tutorial/" that all of them begin with.</summary>
    public string bubbleTranslationKey { get; set; } = "";

    public bool highlightTargets { get; set; }
    public bool highlightMoves { get; set; }
    public bool skipVisible { get; set; }
    public DropItemType itemType { get; set; }

    /// <summary>Seconds to the next step.</summary>
    public float CustomTutorialWait { get; set; }
}
