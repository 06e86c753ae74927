using System.Globalization;
using System.Text.RegularExpressions;

namespace Dornapel.Game.PlayerData;

/// <summary>Finds and changes the times in a stored text: dates or ticks, alone or inside a record.</summary>
internal static partial class Moments
{
    public static string Change(string text, Func<DateTime, DateTime> change) => StoredTime().Replace(text, match =>
    {
        if (Timers.Parse(match.Value) is not { } moment) return match.Value;
        var changed = change(moment);
        if (changed == moment) return match.Value;
        var isDate = match.Value.Contains('/');
        return isDate ? Timers.Text(changed) : changed.Ticks.ToString(CultureInfo.InvariantCulture);
    });

    [GeneratedRegex(@"\b\d\d/\d\d/\d{4} \d\d:\d\d:\d\d\b|\b\d{18}\b")]
    private static partial Regex StoredTime();
}
