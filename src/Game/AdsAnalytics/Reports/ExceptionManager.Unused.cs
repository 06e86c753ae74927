using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Describes an error for a report, and keeps the text of the last one. Errors of testers are ignored.</summary>
public sealed class ExceptionManager(GameRoot game)
{
    public string errorString { get; private set; } = "";

    public void LogCaughtException(string text, Exception? cause, LogLevel level = LogLevel.Error)
    {
        if (level != LogLevel.Error || game.Options.IsTester) return;
        var what = cause is null ? $"Error :{text}" : $"Exception : {text}";
        errorString = $"Device Culture : {CultureInfo.CurrentCulture.Name} :: {what} \n StackTrace {cause?.StackTrace}";
    }

    /// <summary>Has no effect, because only the level <see cref="LogLevel.Error"/> is reported.</summary>
    public void TestError() => LogCaughtException("This is test error", null, LogLevel.Info);

    public string GetUserInfo() => game.SPrefs.GetString(DBKeys.Login_UserName) is { Length: > 0 } name ? $"User : {name} ::" : "";
}
