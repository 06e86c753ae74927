using System.Runtime.InteropServices;

namespace Dornapel.Platform.Time;

/// <summary>
/// The device's time of day. It is read once at the start, and continued by a counter that also runs during sleep. So changing the device's
/// clock meanwhile has no effect.
/// </summary>
public sealed partial class DeviceTime
{
    public DateTime Now => start + (Uptime() - startUptime);

    private readonly DateTime start = TimeProvider.System.GetUtcNow().UtcDateTime;
    private readonly TimeSpan startUptime = Uptime();

    private static TimeSpan Uptime()
    {
        // On Linux and macOS the runtime's own counter stops during sleep.
        const int none = -1;
        var counter = OperatingSystem.IsLinux() ? BootTime
            : OperatingSystem.IsMacOS() ? MacMonotonic
            : none;
        if (counter != none && ReadClock(counter, out var time) == 0)
        {
            return TimeSpan.FromSeconds((long)time.Seconds) + TimeSpan.FromTicks((long)time.Nanoseconds / TimeSpan.NanosecondsPerTick);
        }
        return TimeSpan.FromMilliseconds(Environment.TickCount64);
    }

    // The numbers of these clocks in the system's library.
    private const int BootTime = 7;
    private const int MacMonotonic = 6;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Reading reading);

    private struct Reading
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
