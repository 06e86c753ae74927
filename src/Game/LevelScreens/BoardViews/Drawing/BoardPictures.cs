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
    private readonly Dictionary<string, Picture> byPath = [];
    private readonly Dictionary<string, Picture?> byName = [];
    private readonly Dictionary<(string Prefix, string Piece), Picture> pieces = [];

    public Picture this[string path]
    {
        get
        {
            if (byPath.TryGetValue(path, out var picture)) return picture;
            picture = Sets?.Find(path) ?? gallery[path];
            byPath.Add(path, picture);
            return picture;
        }
    }

    /// <summary>Returns the picture whose name is the prefix and the piece together.</summary>
    public Picture this[string prefix, string piece]
    {
        get
        {
            if (pieces.TryGetValue((prefix, piece), out var picture)) return picture;
            picture = this[prefix + piece];
            pieces.Add((prefix, piece), picture);
            return picture;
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
        picture = this[$"drops/{name}"];
        drops.Add(type, picture);
        return picture;
    }

    public Picture Of(ObstacleItemType type)
    {
        if (obstacles.TryGetValue(type, out var picture)) return picture;
        picture = gallery[$"obstacles/{type}"];
        obstacles.Add(type, picture);
        return picture;
    }

    /// <summary>Returns the gleam that an obstacle shows in front of its sweet, or null if it has none.</summary>
    public Picture? FrontOf(ObstacleItemType type)
    {
        if (fronts.TryGetValue(type, out var picture)) return picture;
        picture = Find($"{type}.Front");
        fronts.Add(type, picture);
        return picture;
    }

    /// <summary>Returns the picture of an item, or null if it has none. A name with a folder is used as it is.</summary>
    public Picture? Find(string name)
    {
        if (byName.TryGetValue(name, out var picture)) return picture;
        picture = Load(name);
        byName.Add(name, picture);
        return picture;
    }

    private Picture? Load(string name)
    {
        if (Enum.TryParse<DropItemType>(name, out var drop) && DropKinds.Exists(drop)) return Of(drop);
        if (name.Contains('/')) return gallery[name];
        var folder = Array.Find(Folders, folder => gallery.Has($"{folder}/{name}"));
        return folder is null ? null : gallery[$"{folder}/{name}"];
    }

    /// <summary>Forgets the pictures that depend on the chosen sets. Those of obstacles don't.</summary>
    public void Forget()
    {
        byPath.Clear();
        pieces.Clear();
        drops.Clear();
        byName.Clear();
    }
}
