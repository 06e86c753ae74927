using Dornapel.Game.Board;
using Dornapel.Platform.Art;

namespace Dornapel.Game.LevelScreens;

/// <summary>Finds the pictures of everything on a board, by the names that the rules use.</summary>
public sealed class BoardPictures(Gallery gallery)
{
    /// <summary>Whether each propeller of this play brings a second one, which its picture shows.</summary>
    public bool HasDoublePropellers { get; init; }

    /// <summary>Null for the usual look.</summary>
    public BoardViewSets? Sets { get; init; }

    private static readonly string[] Folders = ["drops", "obstacles", "blocks", "rewards", "effects"];

    private readonly Dictionary<DropItemType, Picture> drops = [];
    private readonly Dictionary<ObstacleItemType, Picture> obstacles = [];
    private readonly Dictionary<ObstacleItemType, Picture?> fronts = [];
    private readonly Dictionary<string, Picture> named = [];
    private readonly Dictionary<string, Picture?> others = [];
    private readonly Dictionary<(string Set, string Piece), Picture> pieces = [];

    public Picture this[string path] =>
        named.TryGetValue(path, out var picture) ? picture : named[path] = Sets?.Find(path) ?? gallery[path];

    /// <summary>Returns one of several pictures whose names begin alike.</summary>
    public Picture this[string set, string piece]
    {
        get
        {
            if (pieces.TryGetValue((set, piece), out var picture)) return picture;
            return pieces[(set, piece)] = this[set + piece];
        }
    }

    public Picture Of(DropItemType type)
    {
        if (drops.TryGetValue(type, out var picture)) return picture;
        var name = type switch
        {
            DropItemType.RocketVertical => nameof(DropItemType.RocketHorizontal),
            DropItemType.Propeller when HasDoublePropellers => "PropellerDouble",
            _ => type.ToString(),
        };
        return drops[type] = this[$"drops/{name}"];
    }

    public Picture Of(ObstacleItemType type)
    {
        if (obstacles.TryGetValue(type, out var picture)) return picture;
        return obstacles[type] = gallery[$"obstacles/{type}"];
    }

    /// <summary>Returns the gleam that an obstacle shows in front of its sweet, or null if it has none.</summary>
    public Picture? FrontOf(ObstacleItemType type)
    {
        if (fronts.TryGetValue(type, out var picture)) return picture;
        return fronts[type] = Find($"{type}.Front");
    }

    /// <summary>Returns null for invisible items, such as a pause. A name with a folder is used as it is.</summary>
    public Picture? Find(string name)
    {
        if (others.TryGetValue(name, out var picture)) return picture;
        if (Enum.TryParse<DropItemType>(name, out var drop) && DropKinds.Exists(drop)) return others[name] = Of(drop);
        if (name.Contains('/')) return others[name] = gallery[name];
        var folder = Array.Find(Folders, folder => gallery.Has($"{folder}/{name}"));
        return others[name] = folder is null ? null : gallery[$"{folder}/{name}"];
    }

    /// <summary>Clears the remembered pictures after another set has been chosen.</summary>
    public void Forget()
    {
        named.Clear();
        pieces.Clear();
        drops.Clear();
        others.Clear();
    }
}
