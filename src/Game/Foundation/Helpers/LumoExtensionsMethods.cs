using System.Globalization;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Foundation;

/// <summary>Small helpers for texts, numbers and lists.</summary>
public static partial class LumoExtensionsMethods
{
    public static int ParseOrDefault(this string? text, int defaultValue = 0) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    /// <summary>Reads an enumeration value, or several flags, by name or number. Upper and lower case make no difference.</summary>
    public static T ToEnum<T>(this string? text, T defaultValue) where T : struct, Enum =>
        Enum.TryParse<T>(text, ignoreCase: true, out var value) && (Enum.IsDefined(value) || value.ToString().Contains(','))
            ? value
            : defaultValue;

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

    /// <summary>Returns the default for an empty list, without a roll of the dice.</summary>
    public static T? GetRandomElement<T>(this IReadOnlyList<T> list, Dice dice) => list.Count == 0 ? default : dice.Pick(list);
}
