using System.Globalization;

namespace Dornapel.Game.Foundation;

/// <summary>Reads texts the same way in every language.</summary>
public static class Utils
{
    public static bool TryGetFloatParse(string? text, out float result) => float.TryParse(text, CultureInfo.InvariantCulture, out result);

    /// <summary>Reads "31/12/2025 23:59:00"; any other text means now.</summary>
    public static DateTime GetDateTimeParse(string? text, Timestamp clock) =>
        DateTime.TryParseExact(text, "dd/MM/yyyy HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time)
            ? time
            : clock.GetServerDateTime;
}
