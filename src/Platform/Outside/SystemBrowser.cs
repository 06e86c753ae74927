using System.ComponentModel;
using System.Diagnostics;

namespace Dornapel.Platform.Outside;

/// <summary>The default browser of the desktop.</summary>
public sealed class SystemBrowser : IBrowser
{
    public bool Open(Uri page)
    {
        // The shell would also start a program.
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
