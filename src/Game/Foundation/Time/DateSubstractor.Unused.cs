namespace Dornapel.Game.Foundation;

public static class DateSubstractor
{
    /// <summary>How much later <paramref name="a"/> is than <paramref name="b"/>.</summary>
    public static (int Days, int Hours, int Minutes, int Seconds) GetTimeFromTwoDates(DateTime a, DateTime b)
    {
        var span = a - b;
        return (span.Days, span.Hours, span.Minutes, span.Seconds);
    }
}
