namespace Dornapel.Game.Home;

/// <summary>A task of a room, from the room's <c>tasks.json</c>.</summary>
/// <param name="LocalNo">The number of the task in its room, from 1 and without gaps. The save refers to the task by this number.</param>
public sealed partial record TaskData(
    int GlobalNo, int LocalNo, string TaskName, int Area, CharType CharType, TaskType TaskType, int StarCost)
{
    /// <summary>The tasks of the same room that must be done first.</summary>
    public IReadOnlyList<int> Requirements { get; init; } = [];

    /// <summary>Whether this task and all later ones wait until every earlier one is done.</summary>
    public bool ShowOnce { get; init; }

    /// <summary>Unless this is empty, the baker and the dog are hidden while the task plays.</summary>
    public string IsCharHide { get; init; } = "";

    /// <summary>The number of looks to choose from, or 0 if there is no choice.</summary>
    public int ChoiceCount { get; init; }

    /// <summary>The picture of each look, in the room's folder.</summary>
    public IReadOnlyList<string> ChoiceSprites { get; init; } = [];

    public ThumbPosType ThumbPos { get; init; } = ThumbPosType.Right;

    /// <summary>If false, the looks are swapped without a motion, with only dust and sparkles.</summary>
    public bool ScriptedAnimation { get; init; } = true;

    /// <summary>
    /// Half the height of the view while the task plays, in world units of 100 room units. 0 leaves the camera alone.
    /// </summary>
    public float ZoomValue { get; init; }

    /// <summary>The middle of the view while the task plays, in world units from the middle of the room.</summary>
    public Point2 CameraPosition { get; init; }

    /// <summary>For the designers' own sorting. The game doesn't read it.</summary>
    public int SubArea { get; init; }

    /// <inheritdoc cref="SubArea"/>
    public string StoryId { get; init; } = "";

    public bool IsChoiceTask => ChoiceCount > 0;

    public bool ShouldHideCharacterForTask => IsCharHide.Length > 0;

    public AreaId Room => new(CharType, Area);

    /// <summary>Moves the camera to the task's spot.</summary>
    public void SetCameraPosition(Camera2D camera, Action? then = null) => camera.ScrollToLocalPosition(CameraPosition, ZoomValue, then);
}
