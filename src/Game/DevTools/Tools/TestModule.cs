/*
 * Searches level designs for tiles, objects and targets, and returns each finding as a line of
 * text. Layers parses the files in the order of the list, so that order decides which level counts
 * as the first for GetIDWithLevel and the two group listings. Repeats are dropped by hash sets or
 * DistinctBy.
 */
using System.Text.Json.Nodes;
using Dornapel.Game.Levels;

namespace Dornapel.Game.DevTools;

/// <summary>Lists the contents of level designs that were drawn as tile maps, and where each thing appears first.</summary>
/// <param name="levelTxtFiles">The second part of a name is the label of the level, such as 12 in level_12.</param>
public sealed class TestModule(IReadOnlyList<(string Name, string Text)> levelTxtFiles)
{
    private static readonly string[] NonTargets = ["levelName", "background", "useForDrop", "star1", "star2", "star3", "maxMoves"];

    /// <summary>
    /// The ids 1 to 5 are cast directly, so they rest on the numeric values of BlockType. Those
    /// from 90 to 100 count on from Group1: 93 becomes Group1 + 3.
    /// </summary>
    public static BlockType MapValue(int id) => id switch
    {
        0 => BlockType.Ghost,
        >= 1 and <= 5 => (BlockType)id,
        21 => BlockType.SolidColor6,
        56 => BlockType.Ice,
        58 => BlockType.IceGenerator,
        86 => BlockType.TntBlock,
        >= 90 and <= 100 => BlockType.Group1 + (id - 90),
        101 => BlockType.Empty,
        _ => BlockType.NotDefined,
    };

    /// <summary>
    /// The indexes are positions in the list of files, not labels: 2 and 5 search the files at 2, 3
    /// and 4. Only the tile data of the layers is searched, not their objects.
    /// </summary>
    public IEnumerable<string> CheckObjectApperasOnWhichLevel(
        IReadOnlyList<int> objIDToFind, string nameOfitem, int lookupStartIndex = 0, int lookupStopIndex = int.MaxValue) =>
        objIDToFind.Count == 0 ? ["Please give an ID"]
        : from file in levelTxtFiles.Take(lookupStopIndex).Skip(lookupStartIndex)
          where DornapelNewLevelDesign.Read(file.Text).layers.Exists(layer => layer.data.Exists(objIDToFind.Contains))
          select $"{nameOfitem} Item found in level : {file.Name}";

    public IEnumerable<string> GetIDWithLevel()
    {
        var names = new HashSet<string?>();
        // Shared by the tiles and objects of all levels, so a gid that was already seen as a tile
        // isn't listed again as a group.
        var ids = new HashSet<int>();
        foreach (var (label, layer) in Layers())
        {
            var isGrid = layer.name == "grid";
            if (names.Add(layer.name)) yield return $"---- LayerName : {layer.name} , at : {label}";
            foreach (var id in layer.data.Where(ids.Add))
                yield return $"ID : {id} , at : {label} {MapValue(id)}{(isGrid ? "" : $" , layer name : {layer.name}")}";
            foreach (var thing in layer.objects)
            {
                var isNew = ids.Add(thing.gid);
                // Objects in the grid aren't listed, but count as seen.
                if (isNew && !isGrid) yield return $"GroupID : {thing.gid} , at : {label} {MapValue(thing.gid)} , Group";
            }
        }
    }

    public IEnumerable<string> GetAllTargetNames()
    {
        var allUniqeTargetData = new HashSet<string>();
        // Collected at once, since the query fills the set as it runs: a second pass over a lazy
        // result would find the names already taken. The level given here is the file's position,
        // counted from 1, not its label.
        return [.. levelTxtFiles.SelectMany((file, i) => FindUniqueTargetData(JsonNode.Parse(file.Text), i + 1))];

        IEnumerable<string> FindUniqueTargetData(JsonNode? map, int level) =>
            from property in DornapelNewLevelDesign.ReadProperties(map?["properties"])
            where !NonTargets.Contains(property.Name) && allUniqeTargetData.Add(property.Name)
            select $"{property.Name} , level :{level}";
    }

    public IEnumerable<string> GetUniqueGidFromGroup() => InGroups("GID", thing => thing.gid);

    public IEnumerable<string> GetUniqueIdFromGroup() => InGroups("ID", thing => thing.id);

    /// <summary>
    /// Layers without a name are skipped, and the match is case-sensitive.
    /// </summary>
    private IEnumerable<string> InGroups(string what, Func<DornapelNewLevelDesign.Object, int> idOf) => Layers()
        .Where(one => one.Layer.name?.Contains("group") == true)
        .SelectMany(one => one.Layer.objects.Select(thing => (Id: idOf(thing), one.Label)))
        .DistinctBy(found => found.Id).Select(found => $"---- Group {what} : {found.Id} , at : {found.Label}");

    /// <summary>
    /// A name without an underscore serves as the label itself.
    /// </summary>
    private IEnumerable<(string Label, DornapelNewLevelDesign.Layer Layer)> Layers() =>
        from file in levelTxtFiles
        from layer in DornapelNewLevelDesign.Read(file.Text).layers
        select (file.Name.Split('_').ElementAtOrDefault(1) ?? file.Name, layer);
}
