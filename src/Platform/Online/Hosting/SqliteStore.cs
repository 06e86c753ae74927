using System.Diagnostics;
using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Microsoft.Data.Sqlite;

namespace Dornapel.Platform.Online;

/// <summary>
/// Stores documents in one file, which several programs may have open. A short journal of paths tells each of them what the others write.
/// The file is opened by the first call, and never on the caller's thread.
/// </summary>
public sealed class SqliteStore(string file, Log log, IReadOnlyList<DocumentIndex>? indexes = null) : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed;

    /// <summary>
    /// Whether a damaged file is set aside and an empty one started, so that the player can go on. A server refuses a damaged file instead,
    /// because many players' saves are in it.
    /// </summary>
    public bool ReplacesDamagedFile { get; init; } = true;

    private const int MillisecondsBetweenLooks = 50;
    private const int JournalLength = 5000;

    // SQLite's codes for two errors: a damaged file, and a file that is no database.
    private const int Damaged = 11;
    private const int NoDatabase = 26;

    private const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        CREATE TABLE IF NOT EXISTS documents (
            path TEXT PRIMARY KEY, collection TEXT NOT NULL, version INTEGER NOT NULL, body TEXT NOT NULL, expires INTEGER);
        CREATE INDEX IF NOT EXISTS by_collection ON documents (collection, path);
        CREATE INDEX IF NOT EXISTS by_expiry ON documents (expires) WHERE expires IS NOT NULL;
        CREATE TABLE IF NOT EXISTS journal (number INTEGER PRIMARY KEY, path TEXT NOT NULL);
        """;

    private string HowToRecover => $"""
        {file} is damaged, and has been left as it is.
        Move it away, with {Path.GetFileName(file)}-wal and {Path.GetFileName(file)}-shm, and put the last backup in its place.
        docs/online.md says how to save what can still be read, if there is no backup.
        """;

    private readonly SemaphoreSlim oneAtATime = new(1);
    private SqliteConnection? database;
    private Timer? journalTimer;
    private long lastJournalNumber;
    private bool isClosed;

    public Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null) =>
        RunAlone(() => At(paths), context);

    public Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null) => RunAlone(() =>
    {
        List<object> values = [];
        List<string> conditions = [In(query.Collection)];
        foreach (var filter in query.Filters)
        {
            values.Add(filter.Text ?? (object)filter.Number);
            conditions.Add(ConditionOf(filter, $"${values.Count}"));
        }
        foreach (var by in query.Order) conditions.Add(ConditionOf(by, query));
        if (query.After is not null)
        {
            values.Add($"{query.Collection}/{query.After}");
            conditions.Add($"path > ${values.Count}");
        }
        var order = query.Order.Select(by => Column(by.Field) + (by.IsDescending ? " DESC" : "")).Append("path");
        return Select($"{string.Join(" AND ", conditions)} ORDER BY {string.Join(", ", order)} LIMIT {query.Limit}", [.. values]);
    }, context);

    public async Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries)
    {
        List<string>? paths = null;
        var isStored = await RunAlone(() =>
        {
            if (!Store(expected, entries)) return false;
            paths = ReadJournal();
            return true;
        });
        if (isStored) Changed?.Invoke(paths);
        return isStored;
    }

    public Task Sweep(DateTime now) => RunAlone(() => Run("DELETE FROM documents WHERE expires < $1", now.Ticks));

    public void Dispose()
    {
        oneAtATime.Wait();
        isClosed = true;
        journalTimer?.Dispose();
        database?.Dispose();
        oneAtATime.Release();
    }

    // Names of collections and fields have been checked to be only letters, digits and the like, so they may stand in the statement.
    private static string In(string collection) => $"collection = '{collection}'";

    private static string Column(string field) => field == Query.Written ? "version" : $"json_extract(body, '$.{field}')";

    private static string Is(string field, string type) => $"json_type(body, '$.{field}') = '{type}'";

    // An index sorts all texts after all numbers. So a query for numbers needs an upper bound, or it would go through all texts too.
    private static string ConditionOf(Filter filter, string value)
    {
        var column = Column(filter.Field);
        return filter.Kind switch
        {
            FilterKind.Contains => $"{Is(filter.Field, "array")} AND EXISTS "
                + $"(SELECT 1 FROM json_each(body, '$.{filter.Field}') WHERE type = 'text' AND value = {value})",
            FilterKind.Greater => $"{Is(filter.Field, "integer")} AND {column} > {value} AND {column} < 1e19",
            FilterKind.Less => $"{Is(filter.Field, "integer")} AND {column} < {value}",
            _ => $"{Is(filter.Field, filter.Text is null ? "integer" : "text")} AND {column} = {value}",
        };
    }

    // An order by a field leaves out documents without a whole number there. An order by version leaves out empty documents.
    private static string ConditionOf(Ordering by, Query query)
    {
        if (by.Field == Query.Written) return "body <> '{}'";
        var condition = Is(by.Field, "integer");
        var isBoundedByFilter = query.Filters.Any(filter => filter.Field == by.Field);
        if (isBoundedByFilter) return condition;
        // These bounds include every whole number. Without them, the query would also go through texts and missing values.
        return $"{condition} AND {Column(by.Field)} BETWEEN -1e19 AND 1e19";
    }

    private bool Store(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries)
    {
        using var transaction = database!.BeginTransaction();
        var versions = At([.. expected.Keys]).ToDictionary(document => document.Path, document => document.Version);
        if (expected.Any(each => versions.GetValueOrDefault(each.Key) != each.Value)) return false;
        foreach (var (path, document, expires) in entries)
        {
            if (document is null)
            {
                Run("DELETE FROM documents WHERE path = $1", path);
            }
            else
            {
                Run("INSERT OR REPLACE INTO documents VALUES ($1, $2, $3, $4, $5)",
                    path, DocumentPath.CollectionOf(path), document.Version, document.Body.GetRawText(), expires?.Ticks);
            }
            Run("INSERT INTO journal (path) VALUES ($1)", path);
        }
        Run("DELETE FROM journal WHERE number <= (SELECT max(number) FROM journal) - $1", JournalLength);
        transaction.Commit();
        return true;
    }

    /// <summary>Returns the paths written since the last call; null if the journal no longer has all of them.</summary>
    private List<string>? ReadJournal()
    {
        using var command = Command("SELECT number, path FROM journal WHERE number > $1 ORDER BY number", lastJournalNumber);
        using var rows = command.ExecuteReader();
        List<string>? paths = [];
        while (rows.Read())
        {
            var number = rows.GetInt64(0);
            if (number != lastJournalNumber + 1) paths = null;
            paths?.Add(rows.GetString(1));
            lastJournalNumber = number;
        }
        return paths;
    }

    private async Task LookForChanges()
    {
        try
        {
            var paths = await RunAlone(ReadJournal);
            if (paths is null or { Count: > 0 }) Changed?.Invoke(paths);
        }
        catch (Exception e) when (e is SqliteException or ObjectDisposedException)
        {
            // The next attempt finds the changes in the journal.
        }
        journalTimer!.Change(MillisecondsBetweenLooks, Timeout.Infinite);
    }

    private async Task<T> RunAlone<T>(Func<T> work, CallContext? context = null)
    {
        await oneAtATime.WaitAsync().ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        var began = Stopwatch.GetTimestamp();
        try
        {
            ObjectDisposedException.ThrowIf(isClosed, this);
            var isOpen = journalTimer is not null;
            if (!isOpen) Open();
            return work();
        }
        finally
        {
            context?.CountSince(began);
            oneAtATime.Release();
        }
    }

    private void Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        try
        {
            Connect();
            if (!ReplacesDamagedFile) Check();
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Damaged or NoDatabase)
        {
            database!.Dispose();
            if (!ReplacesDamagedFile) throw new StorageException(HowToRecover, e);
            var aside = $"{file}.damaged-{Guid.NewGuid():N}";
            foreach (var ending in (string[])["", "-wal", "-shm"])
                if (File.Exists(file + ending)) File.Move(file + ending, aside + ending);
            log.Error($"The shared documents were damaged and begin anew. The old file is kept as {aside}", e);
            Connect();
        }
        journalTimer = new(state => _ = LookForChanges());
        journalTimer.Change(MillisecondsBetweenLooks, Timeout.Infinite);
    }

    /// <summary>Reads the whole file to find faults that opening it doesn't show, such as missing pages.</summary>
    private void Check()
    {
        using var check = Command("PRAGMA quick_check(1)");
        var outcome = check.ExecuteScalar();
        if (outcome is not "ok") throw new SqliteException($"{outcome}", Damaged);
    }

    private void Connect()
    {
        database?.Dispose();
        database = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 5 }.ToString());
        database.Open();
        Run(Tables);
        foreach (var index in indexes?.Where(index => !index.IsOfArray && !index.IsOfSubstrings) ?? [])
        {
            var columns = string.Join(", ", index.Fields.Select(field => $"{Column(field)} DESC"));
            // An index with a "*" covers many collections. All others cover just one, and cost nothing elsewhere.
            var where = index.Collection.Contains('*') ? "" : $" WHERE {In(index.Collection)}";
            Run($"CREATE INDEX IF NOT EXISTS {index.Name} ON documents (collection, {columns}, path){where}");
        }
        using var newest = Command("SELECT coalesce(max(number), 0) FROM journal");
        lastJournalNumber = (long)newest.ExecuteScalar()!;
    }

    private IReadOnlyList<Document> At(IReadOnlyCollection<string> paths) =>
        Select("path IN (SELECT value FROM json_each($1))", Fields.ToJson(paths).GetRawText());

    private IReadOnlyList<Document> Select(string where, params object?[] values)
    {
        using var command = Command($"SELECT path, version, body FROM documents WHERE {where}", values);
        using var rows = command.ExecuteReader();
        var found = new List<Document>();
        while (rows.Read()) found.Add(new(rows.GetString(0), rows.GetInt64(1), JsonElement.Parse(rows.GetString(2))));
        return found;
    }

    private int Run(string sql, params object?[] values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, params object?[] values)
    {
        var command = database!.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
        return command;
    }
}
