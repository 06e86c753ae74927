namespace Dornapel.Game.Foundation;

/// <summary>A moment in UTC, to the second, as six numbers that can be stored.</summary>
public readonly record struct MyDateData(int Year, int Month, int Day, int Hour, int Minute, int Second)
{
    public MyDateData(DateTime time) : this(time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second)
    {
    }

    public DateTime MyDate() => new(Year, Month, Day, Hour, Minute, Second, DateTimeKind.Utc);
}
