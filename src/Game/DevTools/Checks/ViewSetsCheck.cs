/*
 * Reads the listing of the board's looks and reports folders and pictures that it names but that
 * don't exist. The public FindFaults puts the listing's path before each fault, so the private one
 * says only what is wrong.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the other looks of the board exist.</summary>
public sealed class ViewSetsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        var sets = Figures.FromJson<BoardViewSets.Listing>(assets.ReadIfThere($"art/{BoardViewSets.Listing.File}"), out var fault);
        return (sets is null ? [fault] : FindFaults(assets, sets)).Select(found => $"art/{BoardViewSets.Listing.File}: {found}");
    }

    private static IEnumerable<string> FindFaults(AssetFiles assets, BoardViewSets.Listing sets)
    {
        // The search goes on after this fault, because Skip copes with an empty list and the other
        // lists may have faults too.
        if (sets.Boards.Length == 0 || sets.Drops.Length == 0 || sets.Backgrounds.Length == 0) yield return "each list needs an entry.";
        // The first set is the usual look, and needs no folder.
        var folders = sets.Boards.Skip(1).Concat(sets.Drops.Skip(1));
        // With boards a, b and drops c, d, only the folders b and d are looked for.
        foreach (var set in folders.Where(set => !Directory.Exists(assets.PathOf($"art/sets/{set}"))))
            yield return $"there is no folder art/sets/{set}. Create it, or name another.";
        foreach (var room in sets.Backgrounds.Where(room => !assets.Has($"art/{room.Picture}.svg")))
            yield return $"{room.Name}: there is no picture art/{room.Picture}.svg. Draw it, or name another.";
    }
}
