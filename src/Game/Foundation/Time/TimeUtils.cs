/*
 * Converts between DateTime values and whole seconds since 1970, and splits a number of seconds
 * into hours, minutes and seconds for display.
 */
namespace Dornapel.Game.Foundation;

public static partial class TimeUtils
{
    /// <summary>The seconds since the start of 1970, rounded.</summary>
    public static long DateTimeToSeconds(DateTime time) => (long)Math.Round((time - DateTime.UnixEpoch).TotalSeconds);

    public static DateTime SecondsToDateTime(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>
    /// ToLocalTime shifts the value correctly because UnixEpoch is marked as UTC and AddSeconds
    /// keeps that mark.
    /// </summary>
    public static DateTime SecondsToLocalDateTime(long seconds) => SecondsToDateTime(seconds).ToLocalTime();

    /// <summary>Formats seconds as in 0:59, 10:00 and 1:00:00.</summary>
    public static string SecondsToString(long time, string separator = ":")
    {
        var (hours, rest) = Math.DivRem(time, 3600);
        var (minutes, seconds) = Math.DivRem(rest, 60);
        // The first number is not padded: 3725 gives 1:02:05.
        return hours > 0 ? $"{hours}{separator}{minutes:00}{separator}{seconds:00}" : $"{minutes}{separator}{seconds:00}";
    }
}
