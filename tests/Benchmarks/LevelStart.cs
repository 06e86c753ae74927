using System.Diagnostics;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Benchmarks;

/// <summary>How long a level takes from its file to a board that is ready to play, with nothing drawn.</summary>
internal static class LevelStart
{
    private const int Plays = 400;

    public static void Measure(string assets)
    {
        var clips = new ClipLibrary(Directory.GetFiles(Path.Combine(assets, "clips"), "*.json").SelectMany(file => ClipReader.Read(File.ReadAllText(file))), Log.Silent);
        foreach (var file in Directory.GetFiles(Path.Combine(assets, "levels")).Where(file => char.IsDigit(Path.GetFileName(file)[0])))
        {
            var times = Enumerable.Range(0, Plays).Select(seed => Start(file, (ulong)seed, clips)).ToArray();
            var first = times[0];
            Array.Sort(times);
            Console.WriteLine($"level {Path.GetFileNameWithoutExtension(file),-3} is ready after {times[Plays / 2]:0.00} ms, the slowest of {Plays} after {times[^1]:0.00}, the first after {first:0.00}");
        }
    }

    private static double Start(string file, ulong seed, ClipLibrary clips)
    {
        var start = Stopwatch.GetTimestamp();
        using var play = new MyCandyLevelMaster(LevelReader.Read(file, File.ReadAllText(file)), seed, new(), clips, Log.Silent);
        play.Level.Start();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
