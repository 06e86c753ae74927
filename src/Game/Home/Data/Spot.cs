namespace Dornapel.Game.Home;

/// <summary>The place in a room that one task changes, as it stands in <c>layout.json</c>: in room units, y upward.</summary>
/// <param name="X">The middle of its pictures, which all have the same size.</param>
/// <param name="TIcon">Where the tip of its bubble stands.</param>
/// <param name="Animation">"Drop", "Grow", "Wipe", "WipeUp", or one of the clips in <c>clips/rooms.json</c>.</param>
public sealed record Spot(
    string ObjectId, DecorationObjectType ObjectType, float X, float Y, float Width, float Height, int Order, Point2 TIcon,
    string Animation)
{
    /// <summary>The square of a new look that a bubble shows. A clean-up has none.</summary>
    public Cut? Thumb { get; init; }

    /// <summary>What flies beside the dust and the sparkles: "Petals", "Bubbles" or "Embers".</summary>
    public string Burst { get; init; } = "";

    /// <summary>What it sounds like: "Wood", and stone; "Cloth", paper and leaves; "Glass", china and metal.</summary>
    public string Material { get; init; } = "Wood";

    /// <summary>Heard when the old thing goes, and when the new one lands. Empty: nothing is.</summary>
    public string RemoveSoundTags { get => field ?? $"RoomRemove{Material}"; init; }

    /// <inheritdoc cref="RemoveSoundTags"/>
    public string PlaceSoundTags { get => field ?? $"RoomPlace{Material}"; init; }

    /// <summary>Null: a clip plays once, for as long as it is.</summary>
    public SpotAnimator? Animator { get; init; }

    public string? OldPicture => ObjectType == DecorationObjectType.Renovate ? null : $"{ObjectId}.Old";

    public IReadOnlyList<string> NewPictures(TaskData task) =>
        ObjectType == DecorationObjectType.Remove ? [] : task.IsChoiceTask ? [.. task.ChoiceSprites.Take(task.ChoiceCount)]
            : [$"{ObjectId}.New"];
}
