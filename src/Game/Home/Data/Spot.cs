namespace Dornapel.Game.Home;

/// <summary>The place in a room that one task changes, from <c>layout.json</c>. It is in room units, with y upward.</summary>
/// <param name="X">The middle of its pictures, which all have the same size.</param>
/// <param name="TIcon">The position of its bubble's tip.</param>
/// <param name="Animation">"Drop", "Grow", "Wipe", "WipeUp", or one of the clips in <c>clips/rooms.json</c>.</param>
public sealed record Spot(
    string ObjectId, DecorationObjectType ObjectType, float X, float Y, float Width, float Height, int Order, Point2 TIcon,
    string Animation)
{
    /// <summary>The part of a new look that its bubble shows. If null, the bubble shows the whole look.</summary>
    public Crop? Thumb { get; init; }

    /// <summary>Further particles, in addition to dust and sparkles: "Petals", "Bubbles" or "Embers".</summary>
    public string Burst { get; init; } = "";

    /// <summary>
    /// Decides the two sounds below, unless they are set: "Wood" (also stone), "Cloth" (also paper and leaves) or "Glass" (also china and
    /// metal).
    /// </summary>
    public string Material { get; init; } = "Wood";

    /// <summary>The sound of the old thing being removed. Empty for silence.</summary>
    public string RemoveSoundTags { get => field ?? $"RoomRemove{Material}"; init; }

    /// <summary>The sound of the new thing landing. Empty for silence.</summary>
    public string PlaceSoundTags { get => field ?? $"RoomPlace{Material}"; init; }

    /// <summary>If null, a clip plays once, at its own length.</summary>
    public SpotAnimator? Animator { get; init; }

    /// <summary>The picture of the old thing. Null if the place was empty.</summary>
    public string? OldPicture => ObjectType == DecorationObjectType.Renovate ? null : $"{ObjectId}.Old";

    public IReadOnlyList<string> NewPictures(TaskData task)
    {
        if (ObjectType == DecorationObjectType.Remove) return [];
        return task.IsChoiceTask ? [.. task.ChoiceSprites.Take(task.ChoiceCount)] : [$"{ObjectId}.New"];
    }
}
