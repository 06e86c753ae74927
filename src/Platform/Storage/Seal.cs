using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Dornapel.Platform.Storage;

/// <summary>
/// Vouches for a file of preferences: the number of writes that it has seen, and a sum over all that it holds. Both stand in the
/// file's header and change in the same transaction as the entries. The database itself notices no flipped bit in a text.
/// </summary>
internal readonly record struct Seal(int Writes, int Content)
{
    /// <summary>Never 0: that is a file from before there were seals.</summary>
    private int Sum => unchecked(Content + Writes * 486_187_739) is not 0 and var sum ? sum : 1;

    public string Sql => FormattableString.Invariant($"PRAGMA application_id = {Writes}; PRAGMA user_version = {Sum}");

    /// <summary>The seal after an entry has changed; null is no entry.</summary>
    public Seal Changed(string key, string? old, string? value) =>
        this with { Content = unchecked(Content - HashOf(key, old) + HashOf(key, value)) };

    /// <summary>All entries of a database that is whole.</summary>
    /// <exception cref="InvalidDataException">It is not.</exception>
    public static (Dictionary<string, string> Entries, Seal Seal) Read(SqliteConnection database, string table)
    {
        if (Ask(database, "PRAGMA integrity_check(1)") is not "ok") throw new InvalidDataException("Its pages do not fit together.");
        if (!table.Equals(Ask(database, "SELECT group_concat(sql) FROM sqlite_master")))
            throw new InvalidDataException("Its table is another.");
        var entries = new Dictionary<string, string>();
        var seal = new Seal(WritesOf(database), 0);
        using var command = database.CreateCommand();
        command.CommandText = "SELECT key, value FROM entries";
        using var rows = command.ExecuteReader();
        while (rows.Read())
        {
            if (rows[0] is not string key || rows[1] is not string value || !entries.TryAdd(key, value))
                throw new InvalidDataException("An entry is no text, or is there twice.");
            seal = seal.Changed(key, null, value);
        }
        var stored = (int)(long)Ask(database, "PRAGMA user_version")!;
        var isOlderThanSeals = stored == 0 && seal.Writes == 0;
        return stored == seal.Sum || isOlderThanSeals ? (entries, seal)
            : throw new InvalidDataException("It does not hold what was written.");
    }

    public static int WritesOf(SqliteConnection database) => (int)(long)Ask(database, "PRAGMA application_id")!;

    private static int HashOf(string key, string? value) =>
        value is null ? 0 : BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes($"{key}\0{value}")));

    private static object? Ask(SqliteConnection database, string sql)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }
}
