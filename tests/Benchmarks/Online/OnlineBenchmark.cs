using System.Diagnostics;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>The server under load, on the loopback address and over a PostgreSQL of its own that waits for the disk.</summary>
internal static class OnlineBenchmark
{
    /// <summary>How much a program may allocate between two collections of garbage, in hexadecimal.</summary>
    public const string GarbageRoom = "DOTNET_GCgen0size";

    /// <param name="seconds">Of each stretch.</param>
    /// <param name="players">On the leaderboard.</param>
    public static void Run(int connections, int seconds, int players)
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
        if (!Crowd.Measure(postgres, connections, seconds)) Environment.ExitCode = 1;
        Leaderboards.Measure(postgres, players);
    }
}
