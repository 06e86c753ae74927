using static System.Globalization.CultureInfo;

namespace Dornapel.Game.AdsAnalytics;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class ReportNames
{
    /// <summary>Formats a number with commas and decimals, for example 1,234.50.</summary>
    public static string GetFloatValueInNumber(float number, int count) => number.ToString($"N{count}", InvariantCulture);

    /// <summary>Fills in the level with at least five digits, and the amount with at least three.</summary>
    public static string GetFormattedCurrancyValue(string format, int level, int amount) =>
        string.Format(InvariantCulture, format, GetIntValueInNumber(level, 5), GetIntValueInNumber(amount, 3));

    /// <summary>Joins fields to a text, for example "Level-3,Coins-200,".</summary>
    public static string GetFieldJoinString(IEnumerable<KeyValuePair<string, string>> fields) =>
        string.Concat(fields.Select(one => $"{one.Key}-{one.Value},"));
}
