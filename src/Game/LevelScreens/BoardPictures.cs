using Dornapel.Game.Board;
using Dornapel.Platform.Art;

namespace Dornapel.Game.LevelScreens;

/// <summary>Finds the picture of whatever can be on a board by the name that the rules know it by.</summary>
public sealed class BoardPictures(Gallery gallery)
{
    private static readonly string[] Folders = ["drops", "obstacles", "blocks", "effects", "board", "rewards"];

    private readonly Dictionary<string, Picture?> found = [];

    public Picture this[string path] => gallery[path];

    public Picture Of(DropKind kind) => Find(PictureName(kind.Name)) ?? gallery[$"drops/{kind.Name}"];

    public Picture Of(ObstacleKind kind) => Find(kind.Name) ?? gallery[$"obstacles/{kind.Name}"];

    /// <summary>Null for what is felt but not seen, such as the pace of a reshuffle. A name with a folder is taken as it stands.</summary>
    public Picture? Find(string name)
    {
        if (found.TryGetValue(name, out var picture)) return picture;
        if (name.Contains('/')) return found[name] = gallery[name];
        var folder = Array.Find(Folders, folder => gallery.Has($"{folder}/{PictureName(name)}"));
        return found[name] = folder is null ? null : gallery[$"{folder}/{PictureName(name)}"];
    }

    /// <summary>Degrees by which a thing is turned from the way its picture is drawn.</summary>
    public static float TurnOf(string name) => name == nameof(DropItemType.RocketVertical) ? 90 : 0;

    private static string PictureName(string name) =>
        name == nameof(DropItemType.RocketVertical) ? nameof(DropItemType.RocketHorizontal) : name;
}
