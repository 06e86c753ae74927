namespace Dornapel.Game.Social.Data;

public static class Vexo_DateTimeExtensions
{
    /// <summary>The start of the last such weekday, which may be the same day.</summary>
    public static DateTime StartOfWeek(this DateTime time, DayOfWeek first) => time.Date.AddDays(-((time.DayOfWeek - first + 7) % 7));
}
