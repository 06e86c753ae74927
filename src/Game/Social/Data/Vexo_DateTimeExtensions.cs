namespace Dornapel.Game.Social.Data;

public static class Vexo_DateTimeExtensions
{
    /// <summary>Returns the start of the week that contains this time. The week begins on the weekday <paramref name="first"/>.</summary>
    public static DateTime StartOfWeek(this DateTime time, DayOfWeek first) => time.Date.AddDays(-((time.DayOfWeek - first + 7) % 7));
}
