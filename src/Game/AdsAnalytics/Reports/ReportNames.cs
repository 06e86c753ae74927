using static System.Globalization.CultureInfo;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Formats the numbers in names of reports. Leading zeros make the names sort in the order of the numbers.</summary>
public static partial class ReportNames
{
    /// <param name="count">The minimum number of digits.</param>
    public static string GetIntValueInNumber(int number, int count) => number.ToString($"D{count}", InvariantCulture);

    public static string GetFormattedLevelValue(string format, int level) =>
        string.Format(InvariantCulture, format, GetIntValueInNumber(level, 5));
}
