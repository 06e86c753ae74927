using System.Text.Json;
using System.Text.Json.Nodes;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.PlayerData;

/// <summary>Compares and joins stored values. Null stands for a missing one.</summary>
internal static class StoredValues
{
    private const char ListDivider = '$';

    /// <summary>
    /// Returns more than 0 when the first value is greater, later or longer. Two records are compared by their first member that differs.
    /// </summary>
    public static int Compare(object? first, object? second) => (first, second) switch
    {
        (int one, int other) => one.CompareTo(other),
        (bool one, bool other) => one.CompareTo(other),
        (string one, string other) when Timers.Parse(one) is { } time && Timers.Parse(other) is { } otherTime => time.CompareTo(otherTime),
        (string one, string other) => Compare(Tree(one), Tree(other)),
        _ => (first is not null).CompareTo(second is not null),
    };

    /// <summary>
    /// Joins two values that have grown from a common one. In a list or table, the additions and the removals of both sides apply.
    /// </summary>
    public static object? Join(object? common, object? first, object? second)
    {
        if (Equals(first, second) || Equals(second, common) || second is null or "") return first;
        if (Equals(first, common) || first is null or "") return second;
        if (first is not string text || second is not string other) return Compare(first, second) >= 0 ? first : second;
        var before = common as string ?? "";
        if (Tree(text) is { } tree && Tree(other) is { } otherTree)
            return Join(Tree(before), tree, otherTree).ToJsonString(JsonForms.Plain);
        return string.Join(ListDivider, Join(before.Split(ListDivider), text.Split(ListDivider), other.Split(ListDivider)));
    }

    private static IEnumerable<string> Join(IReadOnlyList<string> common, IReadOnlyList<string> first, IReadOnlyList<string> second) =>
        first.Union(second).Where(item => !common.Contains(item) || (first.Contains(item) && second.Contains(item)));

    private static JsonNode Join(JsonNode? common, JsonNode first, JsonNode second)
    {
        if (JsonNode.DeepEquals(first, second) || JsonNode.DeepEquals(second, common)) return first.DeepClone();
        if (JsonNode.DeepEquals(first, common)) return second.DeepClone();
        if (first is JsonArray list && second is JsonArray otherList)
        {
            var joined = Join(Texts(common as JsonArray ?? []), Texts(list), Texts(otherList));
            return new JsonArray([.. joined.Select(text => JsonNode.Parse(text))]);
        }
        if (first is not JsonObject table || second is not JsonObject otherTable)
            return (Compare(first, second) >= 0 ? first : second).DeepClone();
        var all = new JsonObject();
        foreach (var name in table.Select(member => member.Key).Union(otherTable.Select(member => member.Key)))
        {
            var before = (common as JsonObject)?[name];
            var value = table[name];
            var otherValue = otherTable[name];
            if (value is not null && otherValue is not null) all[name] = Join(before, value, otherValue);
            // A member that only one side has is kept if it is new or changed there. Otherwise, the other side has removed it.
            else if (!JsonNode.DeepEquals(value ?? otherValue, before)) all[name] = (value ?? otherValue)?.DeepClone();
        }
        return all;

        static List<string> Texts(JsonArray array) => [.. array.Select(item => item?.ToJsonString(JsonForms.Plain) ?? "null")];
    }

    private static int Compare(JsonNode? first, JsonNode? second)
    {
        if (first is JsonObject one && second is JsonObject other)
            return one.Select(member => Compare(member.Value, other[member.Key])).FirstOrDefault(order => order != 0);
        if (first is JsonArray list && second is JsonArray otherList)
        {
            if (list.Count != otherList.Count) return list.Count.CompareTo(otherList.Count);
            return list.Zip(otherList, Compare).FirstOrDefault(order => order != 0);
        }
        if (first is not JsonValue || second is not JsonValue) return (first is not null).CompareTo(second is not null);
        return (first.GetValueKind(), second.GetValueKind()) switch
        {
            (JsonValueKind.Number, JsonValueKind.Number) => first.GetValue<double>().CompareTo(second.GetValue<double>()),
            // The text may contain a time or a nested record.
            (JsonValueKind.String, JsonValueKind.String) => Compare((object)first.GetValue<string>(), second.GetValue<string>()),
            var (kind, otherKind) => (kind == JsonValueKind.True).CompareTo(otherKind == JsonValueKind.True),
        };
    }

    /// <summary>Parses a record or a list. Null for any other text.</summary>
    private static JsonNode? Tree(string text)
    {
        if (text is not ['{' or '[', ..]) return null;
        try
        {
            return JsonNode.Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
