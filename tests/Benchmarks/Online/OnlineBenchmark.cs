using System.Diagnostics;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>The server under load, on the loopback address and over a PostgreSQL of its own that waits for the disk.</summary>
internal static class OnlineBenchmark
{
    /// <summary>How much a program may allocate between two collections of garbage, in hexadecimal.</summary>
    public const string GarbageRoom = "DOTNET_GCgen0size";

    /// <param name="sizes">Connections, seconds of each stretch, and players on the leaderboard, as far as they are given.</param>
    public static void Run(int[] sizes)
    {
        if (!LocalPostgres.IsPossible)
        {
            Console.WriteLine($"This {LocalPostgres.WhyNot}: tools/need database");
            return;
        }
        if (Environment.GetEnvironmentVariable(GarbageRoom) is null)
        {
            // A real player has a collector to himself. With the usual room, the one that all share here stands still half the time.
            using var roomy = Process.Start(new ProcessStartInfo("dotnet", Environment.GetCommandLineArgs())
            {
                Environment = { [GarbageRoom] = "40000000", ["DOTNET_GCConserveMemory"] = "0", ["DOTNET_GCRegionSize"] = "400000" },
            })!;
            roomy.WaitForExit();
            Environment.ExitCode = roomy.ExitCode;
            return;
        }
        using var postgres = new LocalPostgres { IsDurable = true };
        if (!Crowd.Measure(postgres, Size(0, 10_000), Size(1, 20))) Environment.ExitCode = 1;
        Leaderboards.Measure(postgres, Size(2, 1_000_000));

        int Size(int place, int usual) => place < sizes.Length ? sizes[place] : usual;
    }
}
