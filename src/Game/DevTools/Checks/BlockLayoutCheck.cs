/*
 * Compares the block layout with the game's list of blocks and with the pictures in the art
 * folder. FindFaults reads the layout once and hands it to three searches: for names, for pairs of
 * numbers and for pictures. If the layout can't be read, that one fault is the whole result.
 * Faults of names and numbers are plain texts that get the file in front, while a missing picture
 * keeps its name apart, so that IAssetCheck.FindAll can drop the same complaint from the screens.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Art;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that the layout of blocks has every block, and that the parts of each exist and have their places.</summary>
public sealed class BlockLayoutCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var layout = Figures.FromJson<BlockLayout>(assets.ReadIfThere($"art/{BlockLayout.File}"), out var fault);
        const string file = $"art/{BlockLayout.File}";
        if (layout is null) return [$"{file}: {fault}"];
        return
        [
            .. FindUnknownBlocks(assets, layout).Concat(FindWrongPlaces(layout)).Select(found => $"{file}: {found}"),
            .. FindMissingParts(assets, layout).Select(part => Fault.MissingPicture(file, $"blocks/{part}")),
        ];
    }

    private static IReadOnlyList<string> FindUnknownBlocks(AssetFiles assets, BlockLayout layout)
    {
        var names = layout.Layers.Keys.Concat(layout.Lines.Keys).ToList();
        var blocks = Enum.GetNames<SquareGroupBlockType>();
        // The collector is drawn as a frame of any size, without layers.
        var missing = blocks.Except(names).Where(block => assets.Has($"art/blocks/{block}.svg"))
            .Where(block => block != nameof(SquareGroupBlockType.CandyCollectorBlock)).ToList();
        // While some blocks lack layers, an unknown name is probably a misspelling of one of them,
        // so only those are offered. Otherwise the choice is every block.
        var choice = string.Join(", ", missing.Count > 0 ? missing : blocks);
        // A block that can also stand has further layers for that.
        var unknown = names.Where(name => !blocks.Contains(name.Replace(".Vertical", "")))
            .Select(name => $"there is no block {name}. Choose from {choice}.").ToList();
        // One misspelt name would cause two faults: with "JamCupBlock" written for JamCupsBlock,
        // the first is unknown and the second missing. So missing blocks are held back until every
        // name is known.
        return unknown.Count > 0 ? unknown : missing.ConvertAll(block => $"{block} is missing, so players can't see it. Write its layers.");
    }

    private static IEnumerable<string> FindMissingParts(AssetFiles assets, BlockLayout layout)
    {
        using var gallery = new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent);
        var pictures = new BoardPictures(gallery);
        var partsOfLines = layout.Lines.Values
            .SelectMany(line => new[] { line.Body, line.End, line.Bite, line.Neck }.Concat(line.Head)).OfType<string>();
        var parts = layout.Layers.Values.SelectMany(block => block.Layers).Select(layer => layer.Draw).Concat(partsOfLines);
        // The list is filled before the method returns, because a lazy query would run only after
        // the gallery has been disposed of.
        return [.. parts.SelectMany(PicturesOf).Distinct().Where(part => pictures.Find(part) is null)];
    }

    private static IEnumerable<string> FindWrongPlaces(BlockLayout layout)
    {
        foreach (var (name, line) in layout.Lines)
            if (line.BladeAt.Length < 2) yield return $"{name}: \"bladeAt\" needs two numbers.";
        foreach (var (name, block) in layout.Layers)
        {
            if (block.Size.Length < 2) yield return $"{name}: \"size\" needs two numbers.";
            foreach (var layer in block.Layers)
            {
                // Only too few numbers are a fault. One short place among many is enough to report
                // the layer, and it is reported once.
                if (layer.Pivot.Length < 2 || layer.At.Any(at => at.Length < 2))
                    yield return $"{name}: {layer.Draw} needs two numbers for its pivot and for each of its places.";
            }
        }
    }

    // Some parts have a picture for each colour, or for each number of hits that are left.
    private static IEnumerable<string> PicturesOf(string part)
    {
        if (part.Contains("{durability}")) return Enumerable.Range(1, 3).Select(hits => part.Replace("{durability}", $"{hits}"));
        var colours = Enum.GetValues<Match3TargetItemEnum>().Where(goal => goal.CheckIsColorType());
        // A part without "{color}" stays the same for each colour, so Distinct leaves it as a
        // single name.
        return colours.Select(colour => part.Replace("{color}", $"{colour}")).Distinct();
    }
}
