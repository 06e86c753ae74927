namespace Dornapel.Game.Foundation;

/// <summary>Spans of time as the player reads them.</summary>
public static class TimerTexts
{
    public static string GetRemainingTimeString(this TimeSpan left, TimerTextStringType form = TimerTextStringType.DIGITAL_TEXT_FORMAT)
    {
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        var (large, largeUnit, small, smallUnit) =
            left.Days > 0 ? (left.Days, 'd', left.Hours, 'h')
            : left.Hours > 0 ? (left.Hours, 'h', left.Minutes, 'm')
            : (left.Minutes, 'm', left.Seconds, 's');
        var minutes = $"{left.Minutes:00}:{left.Seconds:00}";
        return form switch
        {
            TimerTextStringType.DIGITAL_CLOCK_FORMAT when left.Days > 0 => $"{left.Days:00}:{left.Hours:00}:{minutes}",
            TimerTextStringType.DIGITAL_CLOCK_FORMAT or TimerTextStringType.ShowHMS => $"{(int)left.TotalHours:00}:{minutes}",
            TimerTextStringType.DIGITAL_TEXT_FORMAT => $"{large:00}{largeUnit} {small:00}{smallUnit}",
            TimerTextStringType.ShowMS => minutes,
            TimerTextStringType.ShowIndicators => $"{large}{largeUnit} {small}{smallUnit}",
            TimerTextStringType.HideIndicators => $"{large}:{small}",
            _ => "",
        };
    }

    /// <summary>As in 45m, 01h:30m and 01d:01h; nothing for no minutes.</summary>
    public static string FormatMinutesSmart(int minutes) => string.Join(":", PartsOf(minutes).Select(part => $"{part.Count:00}{part.Unit}"));

    /// <summary>Where there is little room: 45m, 1h 30m, 1d.</summary>
    public static string FormatMinutesShort(int minutes) => string.Join(" ", PartsOf(minutes).Select(part => $"{part.Count}{part.Unit}"));

    private static IEnumerable<(int Count, char Unit)> PartsOf(int minutes) =>
        new (int Count, char Unit)[] { (minutes / 1440, 'd'), (minutes % 1440 / 60, 'h'), (minutes % 60, 'm') }.Where(part => part.Count > 0);
}
