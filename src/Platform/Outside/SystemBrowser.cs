using System.ComponentModel;
using System.Diagnostics;

namespace Dornapel.Platform.Outside;

/// <summary>The default browser of the desktop.</summary>
public sealed class SystemBrowser : IBrowser
{
    public bool Open(Uri page)
    {
        // Anything else could be a program, which the shell would start.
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
