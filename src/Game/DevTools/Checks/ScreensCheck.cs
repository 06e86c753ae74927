using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Finds pictures, texts and sounds that the program asks for but that don't exist, and pictures that a screen squashes. To learn the
/// names, it plays every small scene and reads the strings in the compiled program, so nobody has to keep a list.
/// </summary>
public sealed partial class ScreensCheck : IAssetCheck
{
    private const string Code = "the game's code";

    public IEnumerable<Fault> FindFaults(AssetFiles assets) =>
        FindFaults(assets, SmallScene.In(typeof(SmallScene).Assembly, typeof(ScreensCheck).Assembly).Values, ProgramStrings.Read());

    /// <param name="strings">The strings in the program. Among them are names of pictures and texts, and beginnings of names.</param>
    public static IReadOnlyList<Fault> FindFaults(AssetFiles assets, IEnumerable<Func<SmallScene>> scenes, IEnumerable<string> strings)
    {
        var tour = new ScreenTour(assets, scenes);
        var names = strings.Where(text => NameWithFolder().IsMatch(text)).ToList();
        var pictures = assets.Find("art", ".svg").Select(file => file["art/".Length..^".svg".Length]).ToList();
        var texts = new Translation(assets.Read("texts/English.json")).KeyValueList.Keys.ToList();
        var missingPictures = tour.MissingPictures.Union(MissingOnBoard(assets)).Union(Missing(names, pictures)).Except(pictures)
            // NamedThingsCheck reports a number of faces that is too high.
            .Where(name => !name.StartsWith("people/", StringComparison.Ordinal) || !char.IsDigit(name[^1]));
        var missingTexts = tour.MissingTexts.Union(Missing(names, texts));
        IEnumerable<Fault> faults =
        [
            .. missingPictures.Select(name => Fault.MissingPicture(PlaceOf(name), name)),
            .. missingTexts.Select(key => Fault.MissingText(PlaceOf(key), key)),
            .. tour.MissingSounds.Select(name => Fault.MissingSound($"{Code}, or sounds/aliases.txt", name)),
            .. tour.SquashedPictures.Select(name => $"art/{name}.svg: the game stretches this picture, but the comment with its "
                + "Body or its nine-cut lines is missing. Write it as docs/art.md says."),
        ];
        return [.. faults.Distinct().OrderBy(fault => fault.Text, StringComparer.Ordinal)];

        string PlaceOf(string name) =>
            assets.Find("", ".json").Where(file => !file.StartsWith("texts/", StringComparison.Ordinal))
                .FirstOrDefault(file => assets.Read(file).Contains($"\"{name}\"")) ?? Code;
    }

    /// <summary>Returns the names that are neither an existing thing nor the beginning of one.</summary>
    private static IEnumerable<string> Missing(List<string> names, List<string> existing)
    {
        var missing = names.Except(existing)
            .Where(name => !existing.Exists(other => other.StartsWith(name, StringComparison.Ordinal))).ToHashSet();
        // Other strings of the program look alike. In a folder of names, most exist.
        return names.GroupBy(name => name[..name.IndexOf('/')]).Where(folder => folder.Count(missing.Contains) <= folder.Count() / 2)
            .SelectMany(folder => folder.Where(missing.Contains));
    }

    private static IReadOnlyList<string> MissingOnBoard(AssetFiles assets)
    {
        using var gallery = new Gallery(assets.PathOf("art"), cacheFolder: null, Log.Silent);
        var pictures = new BoardPictures(gallery);
        foreach (var kind in DropKinds.Everything) _ = pictures.Of(kind.Type);
        foreach (var kind in ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum))
            _ = pictures.Of(kind.Type);
        foreach (var goal in Enum.GetValues<Match3TargetItemEnum>()) _ = gallery[Match3TargetItemsImages.Of(goal)];
        return [.. gallery.Missing];
    }

    [GeneratedRegex(@"^[A-Za-z]\w*(/\w[\w.]*)+(?<!\.json)\z")]
    private static partial Regex NameWithFolder();
}
