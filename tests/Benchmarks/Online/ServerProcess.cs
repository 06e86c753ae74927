using System.Diagnostics;

namespace Dornapel.Benchmarks;

/// <summary>The server's own program, on a free port of the loopback address.</summary>
internal sealed class ServerProcess : IDisposable
{
    public const string StaffKey = "the staff key of a benchmark";

    public Uri Address { get; }

    public long MemoryBytes => Refreshed().WorkingSet64;

    /// <summary>The processor time that the server has used.</summary>
    public TimeSpan Work => Refreshed().TotalProcessorTime;

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("dornapel-server-");
    private readonly Process process;

    public ServerProcess(string database)
    {
        // All players share an address here, so its limits are raised.
        File.WriteAllText(Path.Combine(folder.FullName, "server.json"), $$"""
            {
              "staffKey": "{{StaffKey}}",
              "limits": { "connectionsOfOneAddress": 50000, "busyPlayersOfOneAddress": 50000, "signInsOfOneAddressPerMinute": 50000 }
            }
            """);
        var program = Path.Combine(AppContext.BaseDirectory, "Dornapel.Server.dll");
        string[] arguments = [program, "--listen", "127.0.0.1:0", "--database", database, "--data", folder.FullName];
        var start = new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true };
        // These variables tune this process. The server must not inherit them.
        foreach (var name in (string[])[OnlineBenchmark.GarbageRoom, "MALLOC_ARENA_MAX", "DOTNET_EnableWriteXorExecute"])
            start.Environment.Remove(name);
        process = Process.Start(start)!;
        // The first line is "Listening on ADDRESS until Ctrl+C."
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

    private Process Refreshed()
    {
        process.Refresh();
        return process;
    }
}
