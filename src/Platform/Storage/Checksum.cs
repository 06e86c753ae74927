using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Dornapel.Platform.Storage;

/// <summary>
/// The number of writes to a file of preferences, and a checksum of all its entries. They show whether anything but the game has changed
/// the file. Both are in the file's header, and are updated in the same transaction as the entries. SQLite itself doesn't notice a
/// flipped bit in a text.
/// </summary>
internal readonly record struct Checksum(int Writes, int Content)
{
    private const int LargePrime = 486_187_739;

    /// <summary>The sum that the file stores. It is never 0, because 0 marks a file from before there were checksums.</summary>
    private int Sum
    {
        get
        {
            var sum = unchecked(Content + Writes * LargePrime);
            return sum == 0 ? 1 : sum;
        }
    }

    public string Sql => FormattableString.Invariant($"PRAGMA application_id = {Writes}; PRAGMA user_version = {Sum}");

    /// <summary>The checksum after an entry has changed. Null means that there is no entry.</summary>
    public Checksum Changed(string key, string? old, string? value) =>
        this with { Content = unchecked(Content - HashOf(key, old) + HashOf(key, value)) };

    /// <summary>Reads all entries, and checks them against the checksum.</summary>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static (Dictionary<string, string> Entries, Checksum Checksum) Read(SqliteConnection database, string tableSql)
    {
        if (Ask(database, "PRAGMA integrity_check(1)") is not "ok") throw new InvalidDataException("Its pages do not fit together.");
        if (!tableSql.Equals(Ask(database, "SELECT group_concat(sql) FROM sqlite_master")))
            throw new InvalidDataException("It doesn't have the expected table.");
        var entries = new Dictionary<string, string>();
        var checksum = new Checksum(WritesOf(database), Content: 0);
        using var command = database.CreateCommand();
        command.CommandText = "SELECT key, value FROM entries";
        using var rows = command.ExecuteReader();
        while (rows.Read())
        {
            if (rows[0] is not string key || rows[1] is not string value || !entries.TryAdd(key, value))
                throw new InvalidDataException("An entry is no text, or is there twice.");
            checksum = checksum.Changed(key, old: null, value);
        }
        var stored = (int)(long)Ask(database, "PRAGMA user_version")!;
        var isOlderThanChecksums = stored == 0 && checksum.Writes == 0;
        if (stored != checksum.Sum && !isOlderThanChecksums) throw new InvalidDataException("It does not hold what was written.");
        return (entries, checksum);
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
