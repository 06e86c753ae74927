using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Benchmarks;

/// <summary>How long the game pauses while a reward is given to the player and stored.</summary>
internal static class Grants
{
    private const int Count = 2000;

    public static void Measure()
    {
        var folder = Directory.CreateTempSubdirectory("dornapel-benchmark-").FullName;
        var times = new double[Count];
        using (var data = new DataFolder(folder, Log.Silent))
        using (var game = new GameRoot(new() { Data = data }))
        {
            // The first hundred only warm up the code.
            for (var grant = -100; grant < Count; grant++)
            {
                var start = Stopwatch.GetTimestamp();
                game.MyDB.Grant(RewardTypes.Coin, 1);
                if (grant >= 0) times[grant] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }
        Directory.Delete(folder, recursive: true);
        Array.Sort(times);
        Console.WriteLine($"A stored grant: {times[Count / 2]:0.00} ms, one in a hundred {times[Count * 99 / 100]:0.00} ms");
    }
}
