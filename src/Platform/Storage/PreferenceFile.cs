using Microsoft.Data.Sqlite;

namespace Dornapel.Platform.Storage;

/// <summary>
/// The file behind <see cref="Preferences"/>. A write goes into the database's journal without waiting for the disk. Soon after, a
/// background thread flushes the journal to the disk, so that the write survives a power cut, and keeps a copy of the whole file.
/// </summary>
internal sealed class PreferenceFile : IDisposable
{
    // While the disk flushes one write, the next one may have to wait, and writes come in bursts. So several are flushed together.
    private const int MillisecondsUntilSecure = 200;
    private const long MillisecondsBetweenCopies = 60_000;
    private const long MaxJournalBytes = 4 << 20;

    private const string TableSql = "CREATE TABLE entries (key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID";

    private readonly string path;
    private readonly string copy;
    private readonly SqliteConnection database;
    private readonly SqliteCommand set;
    private readonly SqliteCommand delete;
    private readonly Timer securing;
    private readonly Lock oneAtATime = new();
    private readonly Dictionary<string, string> stored;
    private Checksum checksum;
    private int isSecuringDue;
    private bool isClosed;
    /// <summary>
    /// In milliseconds of the system's timer. Starts so low that a copy is due at once, but not so low that a subtraction overflows.
    /// </summary>
    private long lastCopyAt = long.MinValue / 2;

    private PreferenceFile(string path, string copy)
    {
        this.path = path;
        this.copy = copy;
        securing = new(_ => Secure());
        database = Connect(path);
        try
        {
            (stored, checksum) = Checksum.Read(database, TableSql);
            if (IsCopyAhead()) throw new InvalidDataException("It has lost writes that its copy knows.");
            // The journal is flushed in the background, never inside a write.
            Run(database, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0");
            set = Command("INSERT OR REPLACE INTO entries VALUES ($key, $value)", "$key", "$value");
            delete = Command("DELETE FROM entries WHERE key = $key", "$key");
            // A damaged header can make a file refuse every write. This write detects that while the file is being opened.
            Run(database, $"BEGIN; {checksum.Sql}; COMMIT");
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
                if (File.Exists(copy)) folder.Tell(new("Your saved game is missing."));
                return OpenMissing(folder, path, copy);
            }
            try
            {
                return new PreferenceFile(path, copy);
            }
            catch (Exception e) when (IsDamage(e, path))
            {
                if (IsOfLaterVersion(path, copy)) throw LaterVersion(path);
                folder.Tell(new("Your saved game was damaged. The damaged file is kept as {0}.", folder.SetAside(path)), e);
                return OpenMissing(folder, path, copy);
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            var guess = e is SqliteException { SqliteErrorCode: DiskError or Full } ? " Is the disk full?" : "";
            throw new StorageException($"The player's data in {path} can't be opened: {e.Message}{guess}", e);
        }
    }

    /// <summary>Reads a file that a running game uses, or that a newer version has made. Returns null if it can't be read.</summary>
    public static Dictionary<string, string>? Peek(string path)
    {
        try
        {
            using var database = Connect(path, SqliteOpenMode.ReadWrite);
            using var command = database.CreateCommand();
            command.CommandText = "SELECT key, value FROM entries";
            using var rows = command.ExecuteReader();
            var entries = new Dictionary<string, string>();
            while (rows.Read()) entries[$"{rows[0]}"] = $"{rows[1]}";
            return entries;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    public Dictionary<string, string> ReadAll() => new(stored);

    public void Write(IReadOnlyDictionary<string, string?> changes)
    {
        var next = checksum with { Writes = checksum.Writes + 1 };
        using (var transaction = database.BeginTransaction())
        {
            foreach (var (key, value) in changes)
            {
                var command = value is null ? delete : set;
                command.Transaction = transaction;
                command.Parameters[0].Value = key;
                if (value is not null) command.Parameters[1].Value = value;
                command.ExecuteNonQuery();
                next = next.Changed(key, stored.GetValueOrDefault(key), value);
            }
            Run(database, next.Sql);
            transaction.Commit();
        }
        checksum = next;
        foreach (var (key, value) in changes)
        {
            if (value is null) stored.Remove(key);
            else stored[key] = value;
        }
        var wasSecuringDue = Interlocked.Exchange(ref isSecuringDue, 1) == 1;
        if (!wasSecuringDue) securing.Change(MillisecondsUntilSecure, Timeout.Infinite);
    }

    public void Save() => Secure(mustCopy: true);

    public void Dispose()
    {
        lock (oneAtATime) isClosed = true;
        securing.Dispose();
        set.Dispose();
        delete.Dispose();
        database.Dispose();
    }

    private void Secure(bool mustCopy = false)
    {
        lock (oneAtATime)
        {
            if (isClosed) return;
            Interlocked.Exchange(ref isSecuringDue, 0);
            try
            {
                Flush(path + "-wal");
                if (mustCopy || Environment.TickCount64 - lastCopyAt > MillisecondsBetweenCopies) Copy();
            }
            catch (Exception e) when (e is SqliteException or InvalidDataException or IOException or UnauthorizedAccessException)
            {
                // Nothing is lost: the journal has the changes, and the next write starts another attempt.
            }
        }
    }

    private void Copy()
    {
        using var connection = Connect(path);
        // The write after a checkpoint waits for the disk, so the journal is emptied rarely.
        if (new FileInfo(path + "-wal").Length > MaxJournalBytes) Run(connection, "PRAGMA wal_checkpoint(PASSIVE)");
        File.Delete(copy + ".new");
        Run(connection, $"VACUUM INTO '{(copy + ".new").Replace("'", "''")}'");
        // Throws if the file was damaged while the game ran, so that the damage doesn't reach the last good copy.
        using (var newCopy = Connect(copy + ".new")) Checksum.Read(newCopy, TableSql);
        Flush(copy + ".new");
        File.Move(copy + ".new", copy, overwrite: true);
        lastCopyAt = Environment.TickCount64;
    }

    // If the journal was cut short or lost, the file is intact, but older than its copy.
    private bool IsCopyAhead()
    {
        if (!File.Exists(copy)) return false;
        try
        {
            using var copied = Connect(copy);
            if (Checksum.WritesOf(copied) <= checksum.Writes) return false;
            // Throws if the copy is damaged.
            Checksum.Read(copied, TableSql);
            return true;
        }
        catch (Exception e) when (e is SqliteException or InvalidDataException)
        {
            return false;
        }
    }

    private static void Flush(string path)
    {
        using var file = File.OpenHandle(path, access: FileAccess.ReadWrite, share: FileShare.ReadWrite | FileShare.Delete);
        RandomAccess.FlushToDisk(file);
    }

    private static PreferenceFile OpenMissing(DataFolder folder, string path, string copy)
    {
        // A journal belongs to its database. Replayed into another database, it would destroy that one too.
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
                folder.Tell(new("You play on from its copy of {0}.", $"{File.GetLastWriteTime(copy):yyyy-MM-dd, HH:mm}"));
                return restored;
            }
            catch (Exception e) when (IsDamage(e, path))
            {
                File.Delete(path);
                // There is no other file left to compare the copy with.
                if (IsOfLaterVersion(copy, copy)) throw LaterVersion(copy);
                folder.Tell(new("Its copy was damaged too, and is kept as {0}. A new game begins.", folder.SetAside(copy)), e);
            }
        }
        // The file is created under another name, and renamed when it is complete. So a file without its table is always a damaged one.
        File.Delete(path + ".new");
        using (var created = Connect(path + ".new")) Run(created, TableSql);
        File.Move(path + ".new", path);
        return new PreferenceFile(path, copy);
    }

    private static StorageException LaterVersion(string path) =>
        new(new FolderMessage(
            "The saved game in {0} was made by a newer version of the game. It is left as it is: play on with that version.", path));

    // A flipped bit may change the definition of our only table. It doesn't add a table, and doesn't change the file and its copy alike.
    private static bool IsOfLaterVersion(string path, string copy)
    {
        if (TablesOf(path) is not { Count: > 0 } tables) return false;
        if (tables.Count > 1) return true;
        return tables[0] != TableSql && TablesOf(copy) is { } tablesOfCopy && tablesOfCopy.SequenceEqual(tables);
    }

    private static List<string>? TablesOf(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            using var database = Connect(path);
            using var command = database.CreateCommand();
            command.CommandText = "PRAGMA integrity_check(1)";
            if (command.ExecuteScalar() is not "ok") return null;
            command.CommandText = "SELECT sql FROM sqlite_master";
            using var rows = command.ExecuteReader();
            var tables = new List<string>();
            while (rows.Read()) tables.Add($"{rows[0]}");
            return tables;
        }
        catch (SqliteException)
        {
            return null;
        }
    }

    /// <summary>
    /// Whether an error means that the file is damaged. Damage causes many kinds of errors, so all count except those with a known other
    /// cause.
    /// </summary>
    private static bool IsDamage(Exception e, string path) => e switch
    {
        SqliteException { SqliteExtendedErrorCode: CutShort } => true,
        SqliteException { SqliteErrorCode: ReadOnly } => !new FileInfo(path).IsReadOnly,
        SqliteException { SqliteErrorCode: var code } => code is not (Forbidden or Busy or Locked or DiskError or Full or NotOpened),
        _ => e is InvalidDataException,
    };

    // SQLite's error codes.
    private const int Forbidden = 3;
    private const int Busy = 5;
    private const int Locked = 6;
    private const int ReadOnly = 8;
    private const int DiskError = 10;
    private const int Full = 13;
    private const int NotOpened = 14;
    private const int CutShort = 522;

    private static SqliteConnection Connect(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate)
    {
        // Another program that has the file open, such as a database tool, may delay the game for a second, but not for ever.
        var settings = new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1 };
        var connection = new SqliteConnection(settings.ToString());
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
