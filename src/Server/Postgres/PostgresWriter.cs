using System.Text.Json;
using System.Threading.Channels;
using Npgsql;
using NpgsqlTypes;

namespace Dornapel.Server;

/// <summary>
/// Sends all waiting commits as one transaction. PostgreSQL finishes only one notifying transaction at a time, and each waits for the
/// disk. With a transaction for each commit, only a few hundred a second would be possible.
/// </summary>
internal sealed class PostgresWriter : IDisposable
{
    private const int MaxCommitsAtOnce = 200;

    // Locks numbers that are computed from the paths, because a missing document has no row to lock. There are only 2048 numbers, because
    // PostgreSQL has room for only a few thousand locks. The fixed order prevents deadlocks.
    private const string LockPaths = """
        SELECT pg_advisory_xact_lock(key) FROM (SELECT DISTINCT hashtext(path) & 2047 AS key FROM unnest($1) path ORDER BY 1) keys
        """;

    // Writes the entries only if all documents have their expected versions. Nobody listens to paths that begin with "_".
    private const string StoreEntries = $"""
        WITH verdict AS (
            SELECT NOT EXISTS (
                SELECT FROM unnest($1, $2) expected (path, version)
                WHERE expected.version <> coalesce((SELECT version FROM documents WHERE path = expected.path), 0)) AS versions_match),
        entries AS (
            SELECT entry.* FROM unnest($3, $4, $5, $6, $7, $8) entry (path, collection, version, body, fields, expires), verdict
            WHERE versions_match),
        deleted AS (
            DELETE FROM documents WHERE path = ANY(ARRAY(SELECT path FROM entries WHERE body IS NULL))),
        written AS (
            INSERT INTO documents SELECT path, collection, version, body, fields::jsonb, expires FROM entries WHERE body IS NOT NULL
            ON CONFLICT (path) DO UPDATE
            SET version = excluded.version, body = excluded.body, fields = excluded.fields, expires = excluded.expires)
        SELECT versions_match, (SELECT count(pg_notify('{PostgresStore.Channel}', path)) FROM entries WHERE left(path, 1) <> '_')
        FROM verdict
        """;

    private readonly NpgsqlDataSource source;
    private readonly IReadOnlyList<DocumentIndex> indexes;
    private readonly Channel<Waiting> waiting = Channel.CreateUnbounded<Waiting>(new() { SingleReader = true });

    public PostgresWriter(NpgsqlDataSource source, IReadOnlyList<DocumentIndex> indexes)
    {
        this.source = source;
        this.indexes = indexes;
        _ = KeepWriting();
    }

    public Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries)
    {
        var command = new NpgsqlBatchCommand(StoreEntries);
        Add(command, NpgsqlDbType.Text, expected.Keys);
        Add(command, NpgsqlDbType.Bigint, expected.Values);
        Add(command, NpgsqlDbType.Text, entries.Select(entry => entry.Path));
        Add(command, NpgsqlDbType.Text, entries.Select(entry => DocumentPath.CollectionOf(entry.Path)));
        Add(command, NpgsqlDbType.Bigint, entries.Select(entry => entry.Document?.Version ?? 0));
        Add(command, NpgsqlDbType.Text, entries.Select(entry => entry.Document?.Body.GetRawText()));
        Add(command, NpgsqlDbType.Text, entries.Select(entry => entry.Document is { } document ? IndexedFieldsOf(document) : null));
        Add(command, NpgsqlDbType.TimestampTz, entries.Select(entry => entry.Expires));
        var commit = new Waiting(command, [.. expected.Keys, .. entries.Select(entry => entry.Path)]);
        ObjectDisposedException.ThrowIf(!waiting.Writer.TryWrite(commit), this);
        return commit.Answer.Task;
    }

    public void Dispose() => waiting.Writer.TryComplete();

    private static void Add<T>(NpgsqlBatchCommand command, NpgsqlDbType type, IEnumerable<T> values) =>
        command.Parameters.Add(new() { Value = values.ToArray(), NpgsqlDbType = NpgsqlDbType.Array | type });

    /// <summary>
    /// Returns the fields that a query could match. PostgreSQL would refuse some of the other values, and with them all commits of the
    /// transaction.
    /// </summary>
    private string IndexedFieldsOf(Document document)
    {
        var collection = DocumentPath.CollectionOf(document.Path);
        var fields = new Fields();
        foreach (var index in indexes.Where(index => !index.IsOfSubstrings && Collections.Fits(index.Collection, collection)))
        {
            foreach (var name in index.Fields)
            {
                var value = document[name];
                if (index.IsOfArray) fields[name] = document.Texts(name).Where(CanMatch);
                else if (value.ValueKind == JsonValueKind.Number && value.TryGetInt64(out var number)) fields[name] = number;
                else if (value.ValueKind == JsonValueKind.String && CanMatch(document.Text(name))) fields[name] = value;
            }
        }
        return fields.ToJson().GetRawText();

        static bool CanMatch(string text) => text.Length <= Filter.MaxTextLength && !text.Contains('\0');
    }

    private async Task KeepWriting()
    {
        while (await waiting.Reader.WaitToReadAsync())
        {
            var group = new List<Waiting>();
            while (group.Count < MaxCommitsAtOnce && waiting.Reader.TryRead(out var next)) group.Add(next);
            try
            {
                var verdicts = await Send(group);
                foreach (var (commit, isStored) in group.Zip(verdicts)) commit.Answer.SetResult(isStored);
            }
            catch (Exception e)
            {
                foreach (var commit in group) commit.Answer.TrySetException(e);
            }
        }
    }

    private async Task<List<bool>> Send(List<Waiting> group)
    {
        await using var database = await source.OpenConnectionAsync();
        await using var batch = new NpgsqlBatch(database) { BatchCommands = { new NpgsqlBatchCommand(LockPaths) } };
        Add(batch.BatchCommands[0], NpgsqlDbType.Text, group.SelectMany(commit => commit.Paths));
        foreach (var commit in group) batch.BatchCommands.Add(commit.Command);
        await batch.PrepareAsync();
        var verdicts = new List<bool>();
        await using var results = await batch.ExecuteReaderAsync();
        // The first result is that of the locks, so it is skipped.
        while (await results.NextResultAsync() && await results.ReadAsync()) verdicts.Add(results.GetBoolean(0));
        // The transaction is committed only when the results have been read to their end.
        await results.CloseAsync();
        return verdicts;
    }

    private sealed record Waiting(NpgsqlBatchCommand Command, string[] Paths)
    {
        public TaskCompletionSource<bool> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
