/*
 * Joins three searches: for bundle titles without a text, for names in the data files that lead
 * nowhere, and for counts of numbered pictures that are too high. The second has no list of fields
 * that hold names. It gathers the strings of the JSON files with their file and field, and takes a
 * string for a name by its form or by what else stands in the same field.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Finds texts and pictures that the files of figures name, but that don't exist.</summary>
public sealed partial class NamedThingsCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var texts = new Translation(assets.Read("texts/English.json")).KeyValueList;
        var figures = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent);
        // A title must be a key of the English texts. Unlike in the search below, a picture of
        // that name doesn't help.
        var untitled = (figures.Read<ShopData>()?.Bundles ?? []).Select(bundle => bundle.Title).Where(title => !texts.ContainsKey(title))
            .Select(title => Fault.MissingText($"data/{ShopData.File}: the title of a bundle", title));

        // The list is kept because both lookups and the search walk through it, and the files
        // should be parsed only once.
        var values = assets.Find("data", ".json").SelectMany(file => ValuesIn(file, assets.Read(file))).ToList();
        // Each lookup holds one true or false per value, not the values themselves. The second
        // spans all files, so a field can also count as one for names because of its values
        // elsewhere.
        var namesInFile = values.ToLookup(value => (value.File, value.Field), IsName);
        var namesInAll = values.ToLookup(value => value.Field, IsName);
        var missing = values.Where(value => !Exists(value.Text) && (NameWithFolder().IsMatch(value.Text) || IsForNames(value)));
        // Grouping by the text gives one fault per name, which lists each file that uses it once.
        var unknown = missing.GroupBy(value => value.Text, value => value.File).Select(name =>
            new Fault($"{string.Join(" and ", name.Distinct())}: there is no picture art/{name.Key}.svg, and no text \"{name.Key}\" in "
                + "texts/English.json. Add one, or correct the name. It begins with a folder.", name.Key));
        return [.. untitled, .. unknown, .. FindMissingFaces(assets, figures.Read<TeamModuleScriptable>())];

        // A name may be a text key, a picture without folder art and ending, or the full path of
        // an asset.
        bool Exists(string name) => texts.ContainsKey(name) || assets.Has($"art/{name}.svg") || assets.Has(name);

        // A text such as "Full" could be a name by chance.
        bool IsName(Value value) => value.Text.Contains('/') && Exists(value.Text);

        // If most values of a field are names, all of them should be.
        bool IsForNames(Value value) =>
            IsMostlyTrue(namesInFile[(value.File, value.Field)]) || IsMostlyTrue(namesInAll[value.Field]);
    }

    /// <summary>
    /// Half is enough: if two of four values are existing names, the average is 0.5 and the other
    /// two are reported. Average throws on an empty sequence, but the value being judged is itself
    /// in its groups, so they have at least one entry.
    /// </summary>
    private static bool IsMostlyTrue(IEnumerable<bool> answers) => answers.Average(isTrue => isTrue ? 1 : 0) >= 0.5;

    private static IEnumerable<Value> ValuesIn(string file, string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json, JsonForms.HandwrittenTree);
            // The values must be copied into a list before the document is disposed, as a lazy
            // result would read it afterwards.
            return [.. ValuesIn(document.RootElement, field: "")];
        }
        // Another check reports files that can't be read.
        catch (JsonException)
        {
            return [];
        }

        // Strings in a list take the field name of the list: {"a": {"b": ["x", "y"]}} gives x and
        // y, both under b. Numbers, empty strings and the like give nothing.
        IEnumerable<Value> ValuesIn(JsonElement element, string field) => element.ValueKind switch
        {
            JsonValueKind.Object => element.EnumerateObject().SelectMany(entry => ValuesIn(entry.Value, entry.Name)),
            JsonValueKind.Array => element.EnumerateArray().SelectMany(entry => ValuesIn(entry, field)),
            JsonValueKind.String when element.GetString() is { Length: > 0 } text => [new(file, field, text)],
            _ => [],
        };
    }

    private static IEnumerable<string> FindMissingFaces(AssetFiles assets, TeamModuleScriptable? people)
    {
        if (people is null) return [];
        (string Field, int Count, Func<int, string> NameOf)[] kinds =
        [
            (nameof(people.Avatars), people.Avatars, people.AvtarSpritePic),
            (nameof(people.Frames), people.Frames, people.AvtarFrame),
            (nameof(people.TeamIcons), people.TeamIcons, people.TeamIcon),
            (nameof(people.Stickers), people.Stickers, people.Emoji),
        ];
        // Pictures are numbered from 0, so a count of 5 needs 0 to 4. Only the first missing one
        // of each kind is named.
        return
            from kind in kinds
            let missing = Enumerable.Range(0, kind.Count).Select(kind.NameOf).Where(name => !assets.Has($"art/{name}.svg")).ToList()
            where missing.Count > 0
            select $"data/{TeamModuleScriptable.File}: {kind.Field}: {kind.Count} is too much, because there is no picture "
                + $"art/{missing[0]}.svg. Draw it, or lower the number.";
    }

    /// <summary>
    /// "Shop/Title" matches, but "1/2" doesn't, as it begins with a digit, nor does "Win / lose",
    /// because of its spaces.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z]\w*/[\w./]+\z")]
    private static partial Regex NameWithFolder();

    /// <param name="Field">The name of the field, or that of the list around the text.</param>
    private sealed record Value(string File, string Field, string Text);
}
