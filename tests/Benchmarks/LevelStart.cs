using System.Diagnostics;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;

namespace Dornapel.Benchmarks;

/// <summary>The time from a level's file to a board that is ready to play, without drawing.</summary>
internal static class LevelStart
{
    private const int Plays = 100;

    public static void Measure(string assets, ClipLibrary clips)
    {
        var files = Directory.GetFiles(Path.Combine(assets, "levels")).Where(file => char.IsDigit(Path.GetFileName(file)[0])).ToList();
        var first = Start(files[0], seed: 0, clips);
        var typical = files.ConvertAll(file =>
            Enumerable.Range(0, Plays).Select(seed => Start(file, (ulong)seed, clips)).Order().ElementAt(Plays / 2));
        Console.WriteLine($"{files.Count} levels are ready after {typical.Min():0.00} to {typical.Max():0.00} ms, "
            + $"the first one of a run after {first:0}");
    }

    private static double Start(string file, ulong seed, ClipLibrary clips)
    {
        var start = Stopwatch.GetTimestamp();
        using var play = new MyCandyLevelMaster(LevelReader.Read(file, File.ReadAllText(file)), seed, new(), clips, Log.Silent);
        play.InitMatch3LevelData();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
