using System.Diagnostics;
using System.Runtime.InteropServices;
using Dornapel.Platform.Scene;

namespace Dornapel.Benchmarks;

/// <summary>Draws frames of 540 x 960, and remembers how long they took, in thousandths of a second.</summary>
/// <param name="countsWork">The processor's time in place of the clock's, for a machine that has other things to do.</param>
internal sealed partial class FrameTimes(Canvases canvases, bool countsWork = false)
{
    private const double Stutter = 33;

    private readonly List<double> all = [];

    // On a quiet machine the other threads, which fill in the pixels, would run side by side on most of its cores.
    private double Now => !countsWork ? Stopwatch.GetElapsedTime(0).TotalMilliseconds
        : OwnWork() is var own
            ? own + (Environment.CpuUsage.TotalTime.TotalMilliseconds - own) / Math.Max(1, Environment.ProcessorCount * 0.75)
            : 0;

    /// <summary>The time that half of so many frames stay under, once all pictures are there.</summary>
    public double Median(Stage stage, int frames)
    {
        Settle(stage);
        var times = Enumerable.Range(0, frames).Select(_ => Time(stage, seconds: 1 / 60.0)).Order().ToList();
        return times[frames / 2];
    }

    /// <summary>One frame, so many seconds after the last.</summary>
    public double Time(Stage stage, double seconds)
    {
        var start = Now;
        if (seconds > 0) stage.Clocks.Advance(seconds);
        Draw(stage);
        all.Add(Now - start);
        return all[^1];
    }

    public void Settle(Stage stage)
    {
        // The first drawing finds out at which size things stand, and the last puts new pictures on the sheet.
        Draw(stage);
        while (!Draw(stage)) stage.Gallery.WaitForPictures();
        Draw(stage);
    }

    public override string ToString() =>
        $"{all.Count(time => time > Stutter)} of {all.Count} frames took over {Stutter} ms, the slowest {all.Max():0}";

    private static double OwnWork()
    {
        const int ofThisThread = 3;
        Span<long> time = stackalloc long[2];
        _ = ReadClock(ofThisThread, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, Span<long> time);

    private bool Draw(Stage stage)
    {
        var isComplete = stage.Draw(canvases.Canvas, 540, 960);
        canvases.Finish();
        return isComplete;
    }
}
