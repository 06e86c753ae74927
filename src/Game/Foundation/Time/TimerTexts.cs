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
        var units = indicators ?? ("d", "h", "m", "s");
        var colon = separator ?? ":";
        var blank = separator ?? " ";
        var minutesAndSeconds = $"{left.Minutes:00}{colon}{left.Seconds:00}";

        (int Count, string Unit) days = (left.Days, units.Day);
        (int Count, string Unit) hours = (left.Hours, units.Hour);
        (int Count, string Unit) minutes = (left.Minutes, units.Minute);
        (int Count, string Unit) seconds = (left.Seconds, units.Second);
        var (large, small) =
            left.Days > 0 ? (days, hours)
            : left.Hours > 0 ? (hours, minutes)
            : (minutes, seconds);

        return form switch
        {
            TimerTextStringType.DIGITAL_CLOCK_FORMAT when left.Days > 0 =>
                $"{left.Days:00}{colon}{left.Hours:00}{colon}{minutesAndSeconds}",
            TimerTextStringType.DIGITAL_CLOCK_FORMAT or TimerTextStringType.ShowHMS =>
                $"{(int)left.TotalHours:00}{colon}{minutesAndSeconds}",
            TimerTextStringType.EVENT_TEXT_FORMAT when left.TotalMinutes < 1 => $"{left.Seconds:00}{units.Second}",
            TimerTextStringType.DIGITAL_TEXT_FORMAT or TimerTextStringType.EVENT_TEXT_FORMAT =>
                $"{large.Count:00}{large.Unit}{blank}{small.Count:00}{small.Unit}",
            TimerTextStringType.ShowMS => minutesAndSeconds,
            TimerTextStringType.ShowIndicators => $"{large.Count}{large.Unit}{blank}{small.Count}{small.Unit}",
            TimerTextStringType.HideIndicators => $"{large.Count}{colon}{small.Count}",
            _ => "",
        };
    }

    /// <summary>Formats minutes as in 45m, 01h:30m and 01d:01h. The text is empty for 0 minutes.</summary>
    public static string FormatMinutesSmart(int minutes)
    {
        var time = TimeSpan.FromMinutes(minutes);
        (int Count, char Unit)[] parts = [(time.Days, 'd'), (time.Hours, 'h'), (time.Minutes, 'm')];
        return string.Join(":", parts.Where(part => part.Count > 0).Select(part => $"{part.Count:00}{part.Unit}"));
    }
}
