using System.Text.Json.Nodes;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// A spreadsheet of prizes, as it is exported. Each row gives one reward in its columns RewardType and RewardAmount; its other columns
/// say what for: a rank, a target, a chest, an offer.
/// </summary>
public sealed record RewardSheet(string SheetName, IReadOnlyList<JsonObject> Data)
{
    private const string RewardType = nameof(RewardType);
    private const string RewardAmount = nameof(RewardAmount);

    /// <summary>Rows that agree in all other columns become one entry of a feature's figures, in the order of the sheet.</summary>
    /// <param name="rewardsName">The entry's name for its <see cref="RewardList"/>, whose faults tell of unknown rewards.</param>
    /// <returns>Null, and what is wrong, when the rows don't fit <typeparamref name="T"/>.</returns>
    public IReadOnlyList<T>? Fold<T>(string rewardsName, out string fault)
    {
        var entries = Data.GroupBy(row => ObjectOf(Purpose(row))).Select(rows =>
        {
            var rewards = ObjectOf(rows.Select(row => ($"{row[RewardType]}", JsonOf(row[RewardAmount]))));
            return ObjectOf([.. Purpose(rows.First()), (rewardsName, rewards)]);
        });
        var folded = Figures.FromJson<List<T>>($"[{string.Join(',', entries)}]", out fault);
        fault = folded is null ? $"{SheetName}: {fault}" : "";
        return folded;
    }

    private static IEnumerable<(string Name, string Json)> Purpose(JsonObject row) =>
        row.Where(cell => cell.Key is not (RewardType or RewardAmount)).Select(cell => (cell.Key, JsonOf(cell.Value)));

    // Written as text, since one prize may name a kind twice.
    private static string ObjectOf(IEnumerable<(string Name, string Json)> fields) =>
        $"{{{string.Join(',', fields.Select(one => $"{JsonOf(one.Name)}:{one.Json}"))}}}";

    private static string JsonOf(JsonNode? value) => value?.ToJsonString() ?? "null";
}
