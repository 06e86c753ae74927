using System.Diagnostics;
using System.Text.Json;
using Npgsql;

namespace Dornapel.Server;

/// <summary>Stores documents in one table that several servers share. Each transaction also notifies the other servers.</summary>
public sealed class PostgresStore : IDocumentStore
{
    public event Action<IReadOnlyList<string>?>? Changed;

    internal const string Channel = "documents";

    // The body is plain text, which keeps the order of its fields; "fields" repeats those that queries may use.
    private const string Tables = """
        CREATE TABLE IF NOT EXISTS documents (
            path text COLLATE "C" PRIMARY KEY, collection text COLLATE "C" NOT NULL, version bigint NOT NULL, body text NOT NULL,
            fields jsonb NOT NULL, expires timestamptz);
        CREATE INDEX by_collection ON documents (collection, path) WHERE expires IS NULL;
        CREATE INDEX by_expiry ON documents (expires) WHERE expires IS NOT NULL;
        """;

    // All numbers are between these. jsonb sorts values by their type first, so a range with these ends holds only numbers. Unlike a check
    // of the type, it can use an index.
    private const string MinNumber = "'-1e19'";
    private const string MaxNumber = "'1e19'";

    private readonly NpgsqlDataSource source;
    private readonly IReadOnlyList<DocumentIndex> indexes;
    private readonly PostgresWriter writer;
    private readonly CancellationTokenSource closed = new();
    private Task listening = Task.CompletedTask;

    private PostgresStore(NpgsqlDataSource source, IReadOnlyList<DocumentIndex> indexes)
    {
        this.source = source;
        this.indexes = indexes;
        writer = new(source, indexes);
    }

    /// <summary>Makes the table and the indexes that are missing.</summary>
    public static async Task<PostgresStore> Open(NpgsqlConnectionStringBuilder settings, IReadOnlyList<DocumentIndex> indexes)
    {
        // The driver wouldn't say that it can't read this file.
        if (settings is { SslMode: SslMode.VerifyCA or SslMode.VerifyFull, RootCertificate: { Length: > 0 } certificate })
            File.OpenRead(certificate).Dispose();
        // By default PostgreSQL allows 100 connections, which several servers must share.
        if (!IsGiven("Maximum Pool Size")) settings.MaxPoolSize = 20;
        if (!IsGiven("GSS Encryption Mode")) settings.GssEncryptionMode = GssEncryptionMode.Disable;
        settings.KeepAlive = 10;
        // Every statement has an index, so PostgreSQL never needs to read the whole table. By default, it would still do so while the
        // table is small, and keep that plan after the table has grown.
        settings.Options = $"-c enable_seqscan=off -c jit=off {settings.Options}";
        var store = new PostgresStore(NpgsqlDataSource.Create(settings), indexes);
        try
        {
            await store.MakeTables();
            store.listening = store.KeepListening(await store.StartListening());
            return store;
        }
        catch
        {
            store.Dispose();
            throw;
        }

        bool IsGiven(string setting) => settings.ShouldSerialize(setting);
    }

    public async Task<IReadOnlyList<Document>> Read(IReadOnlyCollection<string> paths, CallContext? context = null) =>
        await Select("path = ANY($1)", [paths.ToArray()], isFrequent: true, context);

    public async Task<IReadOnlyList<Document>> Find(Query query, CallContext? context = null)
    {
        List<object> values = [query.Collection];
        List<string> conditions = ["collection = $1 AND expires IS NULL"];
        foreach (var filter in query.Filters)
        {
            values.Add(filter.Text is null ? $"{filter.Number}" : JsonSerializer.Serialize(filter.Text));
            conditions.Add(ConditionOf(filter, $"${values.Count}::jsonb"));
        }
        // A sorted result leaves out empty documents, and those without a number in the field.
        foreach (var by in query.Order)
            conditions.Add(by.Field == Query.Written ? "body <> '{}'" : $"{Column(by.Field)} BETWEEN {MinNumber} AND {MaxNumber}");
        if (query.After is not null)
        {
            values.Add($"{query.Collection}/{query.After}");
            conditions.Add($"path > ${values.Count}");
        }
        var order = query.Order.Select(by => Column(by.Field) + (by.IsDescending ? " DESC" : "")).Append("path");
        var where = $"{string.Join(" AND ", conditions)} ORDER BY {string.Join(", ", order)} LIMIT {query.Limit}";
        return await Select(where, values, isFrequent: false, context);
    }

    public Task<bool> Commit(IReadOnlyDictionary<string, long> expected, IReadOnlyList<Entry> entries) => writer.Commit(expected, entries);

    public async Task Sweep(DateTime now)
    {
        // Skipping locked rows prevents deadlocks with a write or another server's sweep.
        await using var command = source.CreateCommand(
            "DELETE FROM documents WHERE path IN (SELECT path FROM documents WHERE expires < $1 FOR UPDATE SKIP LOCKED)");
        command.Parameters.Add(new() { Value = now });
        await command.ExecuteNonQueryAsync();
    }

    public void Dispose()
    {
        closed.Cancel();
        writer.Dispose();
        listening.ContinueWith(_ => source.Dispose());
    }

    // A field's name has been checked to be only letters and digits, so it may stand in the statement.
    private static string Column(string field) => field == Query.Written ? "version" : $"(fields -> '{field}')";

    private static string ConditionOf(Filter filter, string value)
    {
        var field = Column(filter.Field);
        return filter.Kind switch
        {
            FilterKind.Contains => $"{field} @> jsonb_build_array({value})",
            FilterKind.Greater => $"{field} > {value} AND {field} < {MaxNumber}",
            FilterKind.Less => $"{field} < {value} AND {field} > {MinNumber}",
            _ => $"{field} = {value}",
        };
    }

    private async Task MakeTables()
    {
        await using var database = await source.OpenConnectionAsync();
        await using var transaction = await database.BeginTransactionAsync();
        // Servers that start at the same time take turns.
        await Run("SELECT pg_advisory_xact_lock(-1)");
        // The check comes first, because even "IF NOT EXISTS" would block the writes of running servers.
        if (await IsMissing("documents")) await Run(Tables);
        // Arrays, substrings and small collections need no index of their own. A "*" stands for many small collections.
        foreach (var index in indexes.Where(index => !index.IsOfArray && !index.IsOfSubstrings && !index.Collection.Contains('*')))
        {
            if (!await IsMissing(index.Name)) continue;
            var columns = string.Join(", ", index.Fields.Select(field => $"{Column(field)} DESC"));
            await Run($"CREATE INDEX {index.Name} ON documents ({columns}, path) WHERE collection = '{index.Collection}'");
            // The planner takes no statistics from an index that covers only part of the table.
            foreach (var field in index.Fields.Where(field => field != Query.Written))
                await Run($"CREATE STATISTICS IF NOT EXISTS \"of_{field}\" ON {Column(field)} FROM documents");
        }
        await transaction.CommitAsync();

        async Task<bool> IsMissing(string name) => await Run($"SELECT to_regclass('{name}') IS NULL") is true;

        async Task<object?> Run(string sql)
        {
            const int unlimited = 0;
            await using var command = new NpgsqlCommand(sql, database) { CommandTimeout = unlimited };
            return await command.ExecuteScalarAsync();
        }
    }

    private async Task<List<Document>> Select(string where, List<object> values, bool isFrequent, CallContext? context)
    {
        await using var database = await source.OpenConnectionAsync();
        var began = Stopwatch.GetTimestamp();
        await using var command = new NpgsqlCommand($"SELECT path, version, body FROM documents WHERE {where}", database);
        foreach (var value in values) command.Parameters.Add(new() { Value = value });
        if (isFrequent) await command.PrepareAsync();
        await using var rows = await command.ExecuteReaderAsync();
        var found = new List<Document>();
        while (await rows.ReadAsync()) found.Add(new(rows.GetString(0), rows.GetInt64(1), JsonElement.Parse(rows.GetString(2))));
        context?.CountSince(began);
        return found;
    }

    private async Task<NpgsqlConnection> StartListening()
    {
        var database = await source.OpenConnectionAsync(closed.Token);
        try
        {
            database.Notification += (_, notice) => Changed?.Invoke([notice.Payload]);
            await using var command = new NpgsqlCommand($"LISTEN {Channel}", database);
            await command.ExecuteNonQueryAsync();
            return database;
        }
        catch
        {
            await database.DisposeAsync();
            throw;
        }
    }

    private async Task KeepListening(NpgsqlConnection? database)
    {
        while (!closed.IsCancellationRequested)
        {
            try
            {
                if (database is null)
                {
                    await Task.Delay(TimeSpan.FromMilliseconds(250), closed.Token);
                    database = await StartListening();
                    // Changes may have been missed.
                    Changed?.Invoke(null);
                }
                await database.WaitAsync(closed.Token);
            }
            catch (Exception)
            {
                if (database is null) continue;
                await database.DisposeAsync();
                database = null;
                // The pooled connections have most likely broken with this one.
                source.Clear();
            }
        }
        if (database is not null) await database.DisposeAsync();
    }
}
