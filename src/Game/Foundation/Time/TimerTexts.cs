namespace Dornapel.Game.Foundation;

/// <summary>Formats time spans for the player.</summary>
public static partial class TimerTexts
{
    /// <param name="separator">Stands between the numbers instead of the format's own colon or blank.</param>
    /// <param name="indicators">The units of days, hours, minutes and seconds, instead of d, h, m and s.</param>
    public static string GetRemainingTimeString(
        this TimeSpan left, TimerTextStringType form = TimerTextStringType.DIGITAL_TEXT_FORMAT, string? separator = null,
        (string Day, string Hour, string Minute, string Second)? indicators = null)
    {
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        var (day, hour, minute, second) = indicators ?? ("d", "h", "m", "s");
        var colon = separator ?? ":";
        var blank = separator ?? " ";
        var (large, largeUnit, small, smallUnit) =
            left.Days > 0 ? (left.Days, day, left.Hours, hour)
            : left.Hours > 0 ? (left.Hours, hour, left.Minutes, minute)
            : (left.Minutes, minute, left.Seconds, second);
        var minutes = $"{left.Minutes:00}{colon}{left.Seconds:00}";
        return form switch
        {
            TimerTextStringType.DIGITAL_CLOCK_FORMAT when left.Days > 0 => $"{left.Days:00}{colon}{left.Hours:00}{colon}{minutes}",
            TimerTextStringType.DIGITAL_CLOCK_FORMAT or TimerTextStringType.ShowHMS => $"{(int)left.TotalHours:00}{colon}{minutes}",
            TimerTextStringType.EVENT_TEXT_FORMAT when left.TotalMinutes < 1 => $"{left.Seconds:00}{second}",
            TimerTextStringType.DIGITAL_TEXT_FORMAT or TimerTextStringType.EVENT_TEXT_FORMAT =>
                $"{large:00}{largeUnit}{blank}{small:00}{smallUnit}",
            TimerTextStringType.ShowMS => minutes,
            TimerTextStringType.ShowIndicators => $"{large}{largeUnit}{blank}{small}{smallUnit}",
            TimerTextStringType.HideIndicators => $"{large}{colon}{small}",
            _ => "",
        };
    }

    /// <summary>Formats minutes as in 45m, 01h:30m and 01d:01h. The text is empty for 0 minutes.</summary>
    public static string FormatMinutesSmart(int minutes) => string.Join(
        ":",
        new (int Count, char Unit)[] { (minutes / 1440, 'd'), (minutes % 1440 / 60, 'h'), (minutes % 60, 'm') }
            .Where(part => part.Count > 0).Select(part => $"{part.Count:00}{part.Unit}"));
}
