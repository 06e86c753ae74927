namespace Dornapel.Game.Home;

/// <summary>The place in a room that one task changes, from <c>layout.json</c>. Measured in room units, with y upward.</summary>
/// <param name="X">X and Y are the middle of its pictures, which all have the same size.</param>
/// <param name="TIcon">The point that the task's bubble points at.</param>
/// <param name="Animation">"Drop", "Grow", "Wipe", "WipeUp", or one of the clips in <c>clips/rooms.json</c>.</param>
public sealed record Spot(
    string ObjectId, DecorationObjectType ObjectType, float X, float Y, float Width, float Height, int Order, Point2 TIcon,
    string Animation)
{
    /// <summary>The part of the new look that the task's bubble shows. If null, the bubble shows the whole look.</summary>
    public Crop? Thumb { get; init; }

    /// <summary>Further particles, in addition to dust and sparkles: "Petals", "Bubbles" or "Embers".</summary>
    public string Burst { get; init; } = "";

    /// <summary>
    /// "Wood" (also stone), "Cloth" (also paper and leaves) or "Glass" (also china and metal). Decides the two sounds below, unless they
    /// are set.
    /// </summary>
    public string Material { get; init; } = "Wood";

    /// <summary>The sound of the old thing being removed. Empty for silence.</summary>
    public string RemoveSoundTags { get => field ?? $"RoomRemove{Material}"; init; }

    /// <summary>The sound of the new thing landing. Empty for silence.</summary>
    public string PlaceSoundTags { get => field ?? $"RoomPlace{Material}"; init; }

    /// <summary>The clip's states and playing time. If null, the clip plays once.</summary>
    public SpotAnimator? Animator { get; init; }

    /// <summary>The picture of the old thing. Null if the place was empty.</summary>
    public string? OldPicture => ObjectType == DecorationObjectType.Renovate ? null : $"{ObjectId}.Old";

    public IReadOnlyList<string> NewPictures(TaskData task)
    {
        if (ObjectType == DecorationObjectType.Remove) return [];
        return task.IsChoiceTask ? [.. task.ChoiceSprites.Take(task.ChoiceCount)] : [$"{ObjectId}.New"];
    }
}
