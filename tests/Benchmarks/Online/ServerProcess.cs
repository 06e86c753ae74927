using System.Diagnostics;

namespace Dornapel.Benchmarks;

/// <summary>The server's own program, on a free port of the loopback address.</summary>
internal sealed class ServerProcess : IDisposable
{
    public const string StaffKey = "the staff key of a benchmark";

    public Uri Address { get; }

    public long Bytes => Fresh().WorkingSet64;

    public TimeSpan Work => Fresh().TotalProcessorTime;

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("dornapel-server-");
    private readonly Process process;

    public ServerProcess(string database)
    {
        // All players share an address here.
        File.WriteAllText(Path.Combine(folder.FullName, "server.json"), $$"""
            {
              "staffKey": "{{StaffKey}}",
              "limits": { "connectionsOfOneAddress": 50000, "busyPlayersOfOneAddress": 50000, "signInsOfOneAddressPerMinute": 50000 }
            }
            """);
        var program = Path.Combine(AppContext.BaseDirectory, "Dornapel.Server.dll");
        string[] words = [program, "--listen", "127.0.0.1:0", "--database", database, "--data", folder.FullName];
        var start = new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true };
        // The settings of the players' process don't apply to a server.
        foreach (var name in (string[])[OnlineBenchmark.GarbageRoom, "MALLOC_ARENA_MAX", "DOTNET_EnableWriteXorExecute"])
            start.Environment.Remove(name);
        process = Process.Start(start)!;
        // The server's first line is "Listening on" and its address.
        Address = new(process.StandardOutput.ReadLine()!.Split(' ')[2]);
    }

    public void Kill()
    {
        process.Kill();
        process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        folder.Delete(recursive: true);
    }

    private Process Fresh()
    {
        process.Refresh();
        return process;
    }
}
