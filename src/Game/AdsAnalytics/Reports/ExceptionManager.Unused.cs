using System.Globalization;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Words an error for a report, and keeps the last. Those of testers are nobody's concern.</summary>
public sealed class ExceptionManager(GameRoot game)
{
    public string errorString { get; private set; } = "";

    public void LogCaughtException(string text, Exception? cause, LogLevel level = LogLevel.Error)
    {
        if (level != LogLevel.Error || game.Options.IsTester) return;
        var what = cause is null ? $"Error :{text}" : $"Exception : {text}";
        errorString = $"Device Culture : {CultureInfo.CurrentCulture.Name} :: {what} \n StackTrace {cause?.StackTrace}";
    }
}
