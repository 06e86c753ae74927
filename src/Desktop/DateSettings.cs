using System.ComponentModel;
using System.Diagnostics;

namespace Dornapel.Desktop;

/// <summary>Opens the system's settings for the date and time.</summary>
internal static class DateSettings
{
    /// <returns>False if the game knows no such settings on this desktop.</returns>
    public static bool Open()
    {
        string[][] commands =
            OperatingSystem.IsWindows() ? [["explorer", "ms-settings:dateandtime"]]
            : OperatingSystem.IsMacOS() ? [["open", "x-apple.systempreferences:com.apple.preference.datetime"]]
            : [["gnome-control-center", "datetime"], ["systemsettings", "kcm_clock"], ["time-admin"]];
        foreach (var command in commands)
            if (TryStart(command)) return true;
        return false;
    }

    private static bool TryStart(string[] command)
    {
        try
        {
            Process.Start(command[0], command[1..]).Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
