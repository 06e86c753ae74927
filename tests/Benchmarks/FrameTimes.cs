using System.Diagnostics;
using System.Runtime.InteropServices;
using Dornapel.Platform.Scene;

namespace Dornapel.Benchmarks;

/// <summary>Draws frames of 540 x 960, and records their times in milliseconds.</summary>
/// <param name="countsWork">Measures processor time instead of real time, for a device that is busy with other work.</param>
internal sealed partial class FrameTimes(DrawingSurface surface, bool countsWork = false)
{
    private const double StutterMilliseconds = 33;

    private readonly List<double> all = [];

    private double Now
    {
        get
        {
            if (!countsWork) return Stopwatch.GetElapsedTime(0).TotalMilliseconds;
            // On an idle device the other threads, which fill in the pixels, would run in parallel on most of its cores.
            var ownWork = OwnWork();
            var otherWork = Environment.CpuUsage.TotalTime.TotalMilliseconds - ownWork;
            return ownWork + otherWork / Math.Max(1, Environment.ProcessorCount * 0.75);
        }
    }

    /// <summary>The median time of this number of frames, once all pictures are loaded.</summary>
    public double Median(Stage stage, int frames)
    {
        Settle(stage);
        var times = Enumerable.Range(0, frames).Select(_ => Time(stage, seconds: 1 / 60.0)).Order().ToList();
        return times[frames / 2];
    }

    /// <summary>The time of a frame that is drawn this number of seconds after the last.</summary>
    public double Time(Stage stage, double seconds)
    {
        var start = Now;
        if (seconds > 0) stage.Clocks.Advance(seconds);
        Draw(stage);
        var time = Now - start;
        all.Add(time);
        return time;
    }

    public void Settle(Stage stage)
    {
        // The first frame determines the size of the pictures, and the last adds new pictures to the sheet.
        Draw(stage);
        while (!Draw(stage)) stage.Gallery.WaitForPictures();
        Draw(stage);
    }

    public override string ToString() =>
        $"{all.Count(time => time > StutterMilliseconds)} of {all.Count} frames took over {StutterMilliseconds} ms, "
        + $"the slowest {all.Max():0}";

    /// <summary>The processor time of this thread, in milliseconds.</summary>
    private static double OwnWork()
    {
        const int threadTimeClock = 3;
        Span<long> time = stackalloc long[2];
        _ = ReadClock(threadTimeClock, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, Span<long> time);

    private bool Draw(Stage stage)
    {
        var isComplete = stage.Draw(surface.Canvas, 540, 960);
        surface.Finish();
        return isComplete;
    }
}
