using static System.Globalization.CultureInfo;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Numbers in the names of reports. They are filled with noughts, so that the names sort as the numbers do.</summary>
public static partial class ReportNames
{
    public static string GetIntValueInNumber(int number, int count) => number.ToString($"D{count}", InvariantCulture);

    public static string GetFormattedLevelValue(string format, int level) =>
        string.Format(InvariantCulture, format, GetIntValueInNumber(level, 5));
}
