using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that no JSON object has a key twice, because the game would silently ignore one of the two values.</summary>
public sealed class RepeatedKeysCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets) =>
        // LanguagesCheck reports the repeated keys of texts.
        from file in assets.Find("", ".json")
        where !file.StartsWith("texts/", StringComparison.Ordinal)
        from fault in FindFaults(assets.Read(file))
        select (Fault)$"{file}: {fault}";

    /// <summary>Finds the repeated keys in a file. In one that can't be read, there are none.</summary>
    public static IReadOnlyList<string> FindFaults(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json, JsonForms.HandwrittenTree);
            return [.. FindIn(document.RootElement, path: "")];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    /// <param name="path">The names that lead to this value, such as "events[3].".</param>
    private static IEnumerable<string> FindIn(JsonElement value, string path)
    {
        if (value.ValueKind == JsonValueKind.Array)
            return value.EnumerateArray().Index().SelectMany(entry => FindIn(entry.Item, $"{path.TrimEnd('.')}[{entry.Index}]."));
        if (value.ValueKind != JsonValueKind.Object) return [];
        var fields = value.EnumerateObject().ToList();
        var repeated = fields.CountBy(field => field.Name).Where(field => field.Value > 1 && !IsReward(field.Key))
            .Select(field => $"{path}{field.Key} stands {field.Value} times, but only one of them counts. Take the others out.");
        return repeated.Concat(fields.SelectMany(field => FindIn(field.Value, $"{path}{field.Name}.")));
    }

    // A list of rewards may have several of a kind, such as two piles of coins.
    private static bool IsReward(string name) => Enum.GetNames<RewardTypes>().Contains(name);
}
