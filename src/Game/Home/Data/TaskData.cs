namespace Dornapel.Game.Home;

/// <summary>One thing to do in a room, as it stands in the room's <c>tasks.json</c>.</summary>
/// <param name="LocalNo">Its number in the room, from 1 and without gaps. The save knows it by this.</param>
public sealed partial record TaskData(
    int GlobalNo, int LocalNo, string TaskName, int Area, CharType CharType, TaskType TaskType, int StarCost)
{
    /// <summary>Tasks of the same room that have to be done first.</summary>
    public IReadOnlyList<int> Requirements { get; init; } = [];

    /// <summary>It waits for all lower numbers, and all higher ones wait with it.</summary>
    public bool ShowOnce { get; init; }

    /// <summary>Not empty: baker and dog step out of the picture while it plays.</summary>
    public string IsCharHide { get; init; } = "";

    /// <summary>How many looks there are to choose from; 0 where there is no choice.</summary>
    public int ChoiceCount { get; init; }

    /// <summary>The picture of each look, in the room's folder.</summary>
    public IReadOnlyList<string> ChoiceSprites { get; init; } = [];

    public ThumbPosType ThumbPos { get; init; } = ThumbPosType.Right;

    /// <summary>Off: the looks swap without a motion, in their dust and sparkles.</summary>
    public bool ScriptedAnimation { get; init; } = true;

    /// <summary>Half the height of the view while it plays, in world units; 0 leaves the camera alone.</summary>
    public float ZoomValue { get; init; }

    /// <summary>Where the camera then looks, in world units from the middle of the room.</summary>
    public Point2 CameraPosition { get; init; }

    /// <summary>For designers' own order; the game doesn't read it.</summary>
    public int SubArea { get; init; }

    /// <inheritdoc cref="SubArea"/>
    public string StoryId { get; init; } = "";

    public bool IsChoiceTask => ChoiceCount > 0;

    public bool ShouldHideCharacterForTask => IsCharHide.Length > 0;

    public AreaId Room => new(CharType, Area);

    /// <summary>Moves in on its spot.</summary>
    public void SetCameraPosition(Camera2D camera, Action? then = null) => camera.ScrollToLocalPosition(CameraPosition, ZoomValue, then);
}
