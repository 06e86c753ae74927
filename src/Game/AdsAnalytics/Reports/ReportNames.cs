using static System.Globalization.CultureInfo;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Numbers in the names of reports. They are filled with noughts, so that the names sort as the numbers do.</summary>
public static class ReportNames
{
    public static string GetIntValueInNumber(int number, int count) => number.ToString($"D{count}", InvariantCulture);

    /// <summary>As in 1,234.50.</summary>
    public static string GetFloatValueInNumber(float number, int count) => number.ToString($"N{count}", InvariantCulture);

    public static string GetFormattedLevelValue(string format, int level) =>
        string.Format(InvariantCulture, format, GetIntValueInNumber(level, 5));

    public static string GetFormattedCurrancyValue(string format, int level, int amount) =>
        string.Format(InvariantCulture, format, GetIntValueInNumber(level, 5), GetIntValueInNumber(amount, 3));

    /// <summary>As in "Level-3,Coins-200,".</summary>
    public static string GetFieldJoinString(IEnumerable<KeyValuePair<string, string>> fields) =>
        string.Concat(fields.Select(one => $"{one.Key}-{one.Value},"));
}
