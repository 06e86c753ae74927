using System.Diagnostics;
using Npgsql;

namespace Dornapel.Tests.Server;

/// <summary>A PostgreSQL in a temporary folder, reached through a socket there. It ends with this program, however that ends.</summary>
public sealed class LocalPostgres : IDisposable
{
    /// <summary>The reason given for skipping tests that need a database.</summary>
    public const string SkipReason = "needs PostgreSQL";

    public static bool IsPossible => ProgramFolder is not null;

    /// <summary>For benchmarks: waits for the disk, as in production, and has a large cache.</summary>
    public bool IsDurable { get; init; }

    private static readonly string? ProgramFolder = FindProgramFolder();

    /// <summary>
    /// Starts a database, prints its folder, and deletes it as soon as the input ends. Ctrl+C can't prevent that.
    /// The arguments are the folder of PostgreSQL's programs and the options for PostgreSQL.
    /// </summary>
    private const string Script = """
        folder=$(mktemp -d /tmp/dornapel-postgres-XXXXXX) && cd "$folder" || exit
        trap 'cd /; rm -rf "$folder"' EXIT
        trap : INT
        "$1/initdb" -D data -U postgres -A trust -E UTF8 --no-locale --no-sync >&2 || exit
        "$1/postgres" -D data -k "$folder" -c listen_addresses= -c max_connections=200 $2 > log 2>&1 &
        until "$1/pg_isready" -q -h "$folder" -U postgres; do kill -0 $! || { cat log >&2; exit; }; sleep 0.05; done
        echo "$folder"
        read -r ended
        kill -QUIT $! && wait
        """;

    private readonly Lock gate = new();
    private Process? running;
    private string? folder;

    /// <summary>Returns the address of a new, empty database.</summary>
    public string NewDatabase()
    {
        lock (gate)
        {
            folder ??= Start();
            var name = $"d{Guid.NewGuid():N}";
            Run($"Host={folder};Username=postgres", $"CREATE DATABASE {name}");
            return $"Host={folder};Username=postgres;Database={name}";
        }
    }

    public static void Run(string database, string sql)
    {
        using var connection = new NpgsqlConnection($"{database};Pooling=false;Command Timeout=900");
        connection.Open();
        using var command = new NpgsqlCommand(sql, connection);
        command.ExecuteNonQuery();
    }

    public void Dispose()
    {
        running?.StandardInput.Close();
        running?.WaitForExit();
    }

    private static string? FindProgramFolder()
    {
        if (OperatingSystem.IsWindows()) return null;
        const string Versions = "/usr/lib/postgresql";
        string[] versions = Directory.Exists(Versions) ? Directory.GetDirectories(Versions) : [];
        string[] path = Environment.GetEnvironmentVariable("PATH")?.Split(':') ?? [];
        return versions.Select(version => $"{version}/bin").Concat(path)
            .Select(folder => new FileInfo($"{folder}/initdb"))
            // If initdb is a link, the other programs are beside its target.
            .Select(file => file.LinkTarget is null ? file : file.ResolveLinkTarget(returnFinalTarget: true)!)
            .Where(file => file.Exists)
            .Select(file => Path.GetDirectoryName(file.FullName))
            .FirstOrDefault();
    }

    private string Start()
    {
        // With -F, PostgreSQL doesn't wait for the disk.
        string[] arguments = ["-c", Script, "sh", ProgramFolder!, IsDurable ? "-c shared_buffers=1GB" : "-F"];
        running = Process.Start(new ProcessStartInfo("/bin/sh", arguments)
        {
            // PostgreSQL refuses to run as root.
            UserName = Environment.IsPrivilegedProcess ? "postgres" : null,
            WorkingDirectory = "/",
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        return running.StandardOutput.ReadLine() ?? throw new IOException($"PostgreSQL did not start: {running.StandardError.ReadToEnd()}");
    }
}
