using System.Text.Json.Nodes;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>
/// A spreadsheet of prizes, as exported. Each row gives one reward in the columns RewardType and RewardAmount. The other columns say
/// what the reward is for: a rank, a target, a chest or an offer.
/// </summary>
public sealed record RewardSheet(string SheetName, IReadOnlyList<JsonObject> Data)
{
    private const string RewardType = nameof(RewardType);
    private const string RewardAmount = nameof(RewardAmount);

    /// <summary>Combines rows that agree in all other columns into one entry each, in the order of the sheet.</summary>
    /// <param name="rewardsName">The name of the entry's <see cref="RewardList"/> property.</param>
    /// <returns>Null if the rows don't fit <typeparamref name="T"/>. The reason is in <paramref name="fault"/>.</returns>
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

    // Built as text, because a prize may contain the same reward twice, and a JsonObject can't.
    private static string ObjectOf(IEnumerable<(string Name, string Json)> fields) =>
        $"{{{string.Join(',', fields.Select(one => $"{JsonOf(one.Name)}:{one.Json}"))}}}";

    private static string JsonOf(JsonNode? value) => value?.ToJsonString() ?? "null";
}
