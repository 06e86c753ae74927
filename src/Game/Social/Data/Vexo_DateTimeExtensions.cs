namespace Dornapel.Game.Social.Data;

public static class Vexo_DateTimeExtensions
{
    /// <summary>The beginning of the latest such weekday, which may be the day itself.</summary>
    public static DateTime StartOfWeek(this DateTime time, DayOfWeek first) => time.Date.AddDays(-((time.DayOfWeek - first + 7) % 7));
}
