using System.Diagnostics;
using Dornapel.Tests.Server;

namespace Dornapel.Benchmarks;

/// <summary>Measures the server under load, on the loopback address and with its own PostgreSQL that waits for the disk.</summary>
internal static class OnlineBenchmark
{
    /// <summary>
    /// The environment variable for the bytes that a program may allocate between two garbage collections, in hexadecimal.
    /// </summary>
    public const string GarbageRoom = "DOTNET_GCgen0size";

    /// <param name="seconds">The length of each measurement.</param>
    /// <param name="players">The number of players on the leaderboard.</param>
    public static void Run(int connections, int seconds, int players)
    {
        if (!LocalPostgres.IsPossible)
        {
            Console.WriteLine($"This {LocalPostgres.SkipReason}. To install it, run tools/need database");
            return;
        }
        if (Environment.GetEnvironmentVariable(GarbageRoom) is null)
        {
            // Real players each have their own garbage collector. With the default limit, the one shared here would pause half the time.
            using var restarted = Process.Start(new ProcessStartInfo("dotnet", Environment.GetCommandLineArgs())
            {
                Environment = { [GarbageRoom] = "40000000", ["DOTNET_GCConserveMemory"] = "0", ["DOTNET_GCRegionSize"] = "400000" },
            })!;
            restarted.WaitForExit();
            Environment.ExitCode = restarted.ExitCode;
            return;
        }
        using var postgres = new LocalPostgres { IsDurable = true };
        if (!Crowd.Measure(postgres, connections, seconds)) Environment.ExitCode = 1;
        Leaderboards.Measure(postgres, players);
    }
}
