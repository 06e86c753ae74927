using System.Globalization;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Small helps with texts, numbers and lists.</summary>
public static class LumoExtensionsMethods
{
    public static int ParseOrDefault(this string? text, int defaultValue = 0) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    public static bool ParseBoolean(this string? text, bool defaultValue = false) => text?.Trim().ToLowerInvariant() switch
    {
        "true" or "yes" => true,
        "false" or "no" => false,
        _ => defaultValue,
    };

    /// <summary>A member by its name, in any case, or by its number; several flags too.</summary>
    public static T ToEnum<T>(this string? text, T defaultValue) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var value) && (Enum.IsDefined(value) || value.ToString().Contains(','))
            ? value
            : defaultValue;

    public static bool IsApproximately(this float a, float b, float tolerance) => Math.Abs(a - b) < tolerance;

    public static void ForEach<T>(this IEnumerable<T> items, Action<T> action)
    {
        foreach (var item in items) action(item);
    }

    public static T PopAt<T>(this IList<T> list, int index)
    {
        var item = list[index];
        list.RemoveAt(index);
        return item;
    }

    /// <summary>Nothing of an empty list, and no roll of the dice.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyList<T> list, Dice dice) => list.Count == 0 ? default : dice.Pick(list);

    /// <summary>So many by chance, in the list's order; all when there are too few.</summary>
    public static IReadOnlyList<T> SelectSample<T>(this IReadOnlyList<T> list, int sampleCount, Dice dice)
    {
        if (list.Count < sampleCount) return list;
        var sample = new List<T>();
        for (var i = 0; sample.Count < sampleCount; i++)
        {
            if (dice.Next() * (list.Count - i) <= sampleCount - sample.Count) sample.Add(list[i]);
        }
        return sample;
    }

    /// <summary>Turns weights into running totals, in place.</summary>
    public static void ConvertToWeightedArray(this IList<int> weights)
    {
        for (var i = 1; i < weights.Count; i++) weights[i] += weights[i - 1];
    }

    /// <summary>A place among running totals, the likelier the greater its step; -1 when there are several and all are 0.</summary>
    public static int GetRandomWeightedIndex(this IReadOnlyList<int> totals, Dice dice) =>
        totals.Count == 1 ? 0 : dice.PickWeighted([.. totals.Select((total, i) => i == 0 ? total : total - totals[i - 1])]);

    public static int GetRandomSeed(this Dice dice) => dice.Next(100_000);

    public static Moment CallAfterNFrame(this Clock clock, int frameCount, Action callback, Life? life = null) =>
        clock.After(frameCount * Clock.Frame, callback, life);

    /// <summary>The names from the root down to the node, as in "Panels/Shop/Close".</summary>
    public static string GetHierarchyPath(this Node node)
    {
        var name = node.Name != "" ? node.Name : node.GetType().Name;
        return node.Parent is { } parent ? $"{parent.GetHierarchyPath()}/{name}" : name;
    }
}
