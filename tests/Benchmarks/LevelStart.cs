/*
 * Each level file is read, parsed and set up under a stopwatch, by MeasureStart. Measure calls it
 * once for a cold start, then 100 times per file with seeds 0 to 99, and prints the range of the
 * files' medians.
 */
using System.Diagnostics;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Benchmarks;

/// <summary>The time from a level's file to a board that is ready to play, without drawing.</summary>
internal static class LevelStart
{
    private const int PlaysPerLevel = 100;

    public static void Measure(string assets, ClipLibrary clips)
    {
        // Takes only files whose name starts with a digit.
        var files = Directory.GetFiles(Path.Combine(assets, "levels")).Where(file => char.IsDigit(Path.GetFileName(file)[0])).ToList();
        // Must come before the other calls, which would warm up the code.
        var firstTime = MeasureStart(files[0], seed: 0, clips);
        var typicalTimes = files.ConvertAll(file =>
            Enumerable.Range(0, PlaysPerLevel).Select(seed => MeasureStart(file, (ulong)seed, clips)).Order().ElementAt(PlaysPerLevel / 2));
        Console.WriteLine($"{files.Count} levels are ready after {typicalTimes.Min():0.00} to {typicalTimes.Max():0.00} ms, "
            + $"the first one of a run after {firstTime:0}");
    }

    private static double MeasureStart(string file, ulong seed, ClipLibrary clips)
    {
        var start = Stopwatch.GetTimestamp();
        using var play = new MyCandyLevelMaster(LevelReader.Read(file, File.ReadAllText(file)), seed, clock: new(), clips, Log.Silent);
        play.InitMatch3LevelData();
        // The elapsed time is computed before the level is disposed, so the clean-up isn't
        // counted.
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
