using System.ComponentModel;
using System.Diagnostics;

namespace Dornapel.Platform.Outside;

/// <summary>The browser that the player has chosen for the desktop.</summary>
public sealed class SystemBrowser : IBrowser
{
    public bool Open(Uri page)
    {
        // The shell would start a program just as readily.
        if (!WebAddress.Is(page)) return false;
        try
        {
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
