using Microsoft.Data.Sqlite;

namespace Dornapel.Platform.Storage;

/// <summary>
/// The file behind <see cref="Preferences"/>. A write goes into the database's journal without waiting for the disk;
/// a background thread then makes it proof against a power cut and keeps a copy of the whole file.
/// </summary>
internal sealed class PreferenceFile : IDisposable
{
    // While a disk secures one write it can hold up the next, and writes come in bursts.
    private const int MillisecondsUntilSecure = 200;
    private const long MillisecondsBetweenCopies = 60_000;
    private const long LongJournal = 4 << 20;

    private readonly string path;
    private readonly string copy;
    private readonly SqliteConnection database;
    private readonly SqliteCommand set;
    private readonly SqliteCommand delete;
    private readonly Timer securing;
    private readonly Lock oneAtATime = new();
    private int isWaiting;
    private bool isClosed;
    private long copied = long.MinValue / 2;

    private PreferenceFile(string path, string copy)
    {
        this.path = path;
        this.copy = copy;
        securing = new(_ => Secure());
        database = Connect(path);
        try
        {
            // Securing happens in the background, never inside a write.
            Run(database, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0");
            set = Command("INSERT OR REPLACE INTO entries VALUES ($key, $value)", "$key", "$value");
            delete = Command("DELETE FROM entries WHERE key = $key", "$key");
            ReadAll();
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    public static PreferenceFile Open(DataFolder folder, string name)
    {
        var path = folder.PathOf(name + ".db");
        var copy = folder.PathOf(name + ".copy.db");
        try
        {
            if (!File.Exists(path))
            {
                if (File.Exists(copy)) folder.Tell("Your saved game is missing.");
                return OpenMissing(folder, path, copy);
            }
            try
            {
                return new PreferenceFile(path, copy);
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                folder.Tell($"Your saved game was damaged. The damaged file is kept as {folder.SetAside(path)}.", e);
                return OpenMissing(folder, path, copy);
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            var guess = e is SqliteException { SqliteErrorCode: NoAccess or Full } ? " Is the disk full?" : "";
            throw new StorageException($"The player's data in {path} can't be opened: {e.Message}{guess}", e);
        }
    }

    public Dictionary<string, string> ReadAll()
    {
        using var command = database.CreateCommand();
        command.CommandText = "SELECT key, value FROM entries";
        using var rows = command.ExecuteReader();
        var entries = new Dictionary<string, string>();
        while (rows.Read()) entries[rows.GetString(0)] = rows.GetString(1);
        return entries;
    }

    public void Write(IReadOnlyDictionary<string, string?> changes)
    {
        using (var transaction = database.BeginTransaction())
        {
            foreach (var (key, value) in changes)
            {
                var command = value is null ? delete : set;
                command.Transaction = transaction;
                command.Parameters[0].Value = key;
                if (value is not null) command.Parameters[1].Value = value;
                command.ExecuteNonQuery();
            }
            transaction.Commit();
        }
        if (Interlocked.Exchange(ref isWaiting, 1) == 0) securing.Change(MillisecondsUntilSecure, Timeout.Infinite);
    }

    public void Save() => Secure(andCopy: true);

    public void Dispose()
    {
        lock (oneAtATime) isClosed = true;
        securing.Dispose();
        set.Dispose();
        delete.Dispose();
        database.Dispose();
    }

    private void Secure(bool andCopy = false)
    {
        lock (oneAtATime)
        {
            if (isClosed) return;
            Interlocked.Exchange(ref isWaiting, 0);
            try
            {
                Flush(path + "-wal");
                if (andCopy || Environment.TickCount64 - copied > MillisecondsBetweenCopies) Copy();
            }
            catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
            {
                // Nothing is lost: the journal holds it, and the next write secures again.
            }
        }
    }

    private void Copy()
    {
        using var own = Connect(path);
        // The write after this one waits for the disk, so the journal is emptied rarely.
        if (new FileInfo(path + "-wal").Length > LongJournal) Run(own, "PRAGMA wal_checkpoint(PASSIVE)");
        File.Delete(copy + ".new");
        Run(own, $"VACUUM INTO '{(copy + ".new").Replace("'", "''")}'");
        Flush(copy + ".new");
        File.Move(copy + ".new", copy, overwrite: true);
        copied = Environment.TickCount64;
    }

    private static void Flush(string path)
    {
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(file);
    }

    private static PreferenceFile OpenMissing(DataFolder folder, string path, string copy)
    {
        // A journal goes with its database: replayed into another one it would destroy that too.
        foreach (var journal in (string[])[path + "-wal", path + "-shm"])
        {
            if (File.Exists(journal)) folder.SetAside(journal);
        }
        if (File.Exists(copy))
        {
            File.Copy(copy, path);
            try
            {
                var restored = new PreferenceFile(path, copy);
                folder.Tell($"You play on from its copy of {File.GetLastWriteTime(copy):d MMMM yyyy, HH:mm}.");
                return restored;
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                File.Delete(path);
                folder.Tell($"Its copy was damaged too, and is kept as {folder.SetAside(copy)}. A new game begins.", e);
            }
        }
        // Made elsewhere and moved here whole: a file without its table is damage, never a game that was just begun.
        File.Delete(path + ".new");
        using (var made = Connect(path + ".new"))
        {
            Run(made, "CREATE TABLE entries (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
        }
        File.Move(path + ".new", path);
        return new PreferenceFile(path, copy);
    }

    private static bool IsDamage(SqliteException e) => e.SqliteErrorCode is Damaged or NoDatabase or NoTable;

    private const int NoTable = 1;
    private const int NoAccess = 10;
    private const int Damaged = 11;
    private const int Full = 13;
    private const int NoDatabase = 26;

    private static SqliteConnection Connect(string path)
    {
        // Somebody who looks into the file with a tool of theirs may hold the game up for a second, not for ever.
        var place = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 };
        var connection = new SqliteConnection(place.ToString());
        connection.Open();
        return connection;
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, params string[] parameters)
    {
        var command = database.CreateCommand();
        command.CommandText = sql;
        foreach (var name in parameters) command.Parameters.Add(name, SqliteType.Text);
        return command;
    }
}
