/*
 * Damages the files of a store in many ways, opens it again and checks which entries come back.
 * The constructor fills a store and keeps the bytes of its file and of its copy; the tests with
 * cuts and flipped bits change those bytes in memory and hand them to AssertSurvives, which puts
 * them beside the intact copy. Open stands for one start of the game and closes everything before
 * it returns, so files can be read or replaced between two calls. The messages it returns tell
 * whether the start found something wrong.
 */
using System.Text;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Microsoft.Data.Sqlite;

namespace Dornapel.Tests.PlayerData;

/// <summary>Whatever happens to the file, the player gets back everything that its copy has.</summary>
public sealed class DamageTests : IDisposable
{
    /// <summary>With DORNAPEL_THOROUGH=1 every length and thousands of flips are tried; that takes minutes.</summary>
    private static readonly bool IsThorough = Environment.GetEnvironmentVariable("DORNAPEL_THOROUGH") == "1";

    private readonly TempFolder folder = new();
    private readonly Dictionary<string, string> entries =
        Enumerable.Range(0, 90).ToDictionary(i => $"key {i} {new string('k', 30)}", i => $"00{i} \0 \u00e4{new string('v', 20)}");
    private readonly byte[] file;
    private readonly byte[] copy;

    public DamageTests()
    {
        Open(store =>
        {
            foreach (var (key, value) in entries) store.Set(key, value);
        });
        // The store is closed by now, so its writes are finished and the files can be read.
        file = File.ReadAllBytes(folder.PathOf("player.db"));
        copy = File.ReadAllBytes(folder.PathOf("player.copy.db"));
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_file_cut_short_loses_nothing_that_the_copy_has()
    {
        // Starts with an empty file and goes on with 1000, 2000 and so on. The whole file is not
        // among the lengths.
        for (var length = 0; length < file.Length; length += IsThorough ? 1 : 1000) AssertSurvives(file[..length], $"cut at {length}");
    }

    [Fact]
    public void A_file_cut_within_its_last_page_loses_nothing_that_the_copy_has()
    {
        const int pageSize = 4096;
        // Between 4095 and 255 bytes are missing, so the last page is incomplete and all pages
        // before it are whole. Without the + 1, the first cut would remove exactly one page.
        for (var length = file.Length - pageSize + 1; length < file.Length; length += 256)
            AssertSurvives(file[..length], $"cut at {length}");
    }

    [Theory]
    [InlineData("CREATE TABLE rooms (name TEXT)")]
    [InlineData("ALTER TABLE entries ADD COLUMN made INTEGER")]
    public void The_file_of_a_later_version_is_not_touched(string change)
    {
        foreach (var name in (string[])["player.db", "player.copy.db"]) Run(name, change);
        var before = File.ReadAllBytes(folder.PathOf("player.db"));

        // The refusal may come while the store opens or at its first use; the call of Has covers
        // both.
        var fault = Assert.Throws<StorageException>(() => Open(store => store.Has("level")));
        Assert.Contains("newer version", fault.Message, StringComparison.Ordinal);
        Assert.Equal(before, File.ReadAllBytes(folder.PathOf("player.db")));

        // A copy without its file is protected too.
        File.Delete(folder.PathOf("player.db"));
        Assert.Throws<StorageException>(() => Open(store => store.Has("level")));
        Assert.True(File.Exists(folder.PathOf("player.copy.db")));
    }

    [Fact]
    public void Flipped_bits_lose_nothing_that_the_copy_has()
    {
        var dice = new Dice(1);
        for (var round = 0; round < (IsThorough ? 5000 : 25); round++)
        {
            // One, two and three flips take turns. The query is lazy, and the spread in the next
            // line runs it once.
            var bits = Enumerable.Range(0, 1 + round % 3).Select(_ => dice.Next(8 * file.Length));
            AssertSurvives(Flipped([.. bits]), $"round {round}");
        }

        // Bits of SQLite's header: in its write version, and in the fields where the game stores its checksum and its number of writes.
        foreach (var bit in IsThorough ? Enumerable.Range(0, 8 * 110) : [8 * 18, 8 * 63, 8 * 71])
            AssertSurvives(Flipped([bit]), $"bit {bit}");
    }

    [Fact]
    public void A_damaged_small_file_is_replaced_by_the_previous_one()
    {
        using var data = new DataFolder(folder.Path, Log.Silent);
        data.Replace("account", "first"u8);
        data.Replace("account", "second"u8);
        File.WriteAllText(data.PathOf("account"), "");
        // The function that reads the bytes decides what counts as damaged: its exception makes
        // Read turn to the previous content. Without the exception, the empty text would be the
        // result.
        var text = data.Read("account", bytes => bytes.Length > 0 ? Encoding.UTF8.GetString(bytes) : throw new FormatException());
        Assert.Equal("first", text);
    }

    [Fact]
    public void A_file_without_its_last_writes_is_replaced_by_its_copy()
    {
        Open(store => store.Set("level", "2"));
        // The old bytes are sound in themselves and only lack the level, so the loss shows only
        // when the file is compared with its copy.
        File.WriteAllBytes(folder.PathOf("player.db"), file);
        var messages = Open(store => Assert.Equal("2", store.Get("level")));
        Assert.NotEmpty(messages);
    }

    [Fact]
    public void Damage_while_the_game_runs_does_not_reach_the_copy()
    {
        // A second connection changes the values behind the back of the open store. The result is
        // a valid database, so SQLite finds nothing wrong with it, and only the checksum can tell.
        Open(_ => Run("player.db", "UPDATE entries SET value = 'jam'"));
        var messages = Open(store => Assert.All(entries, entry => Assert.Equal(entry.Value, store.Get(entry.Key))));
        Assert.NotEmpty(messages);
    }

    [Fact]
    public void A_file_from_before_the_checksums_is_accepted()
    {
        // Zero is what SQLite has in these two fields if nobody sets them, so the files look as if
        // no checksum had ever been stored.
        foreach (var name in (string[])["player.db", "player.copy.db"]) Run(name, "PRAGMA application_id = 0; PRAGMA user_version = 0");
        var messages = Open(store => Assert.All(entries, entry => Assert.Equal(entry.Value, store.Get(entry.Key))));
        Assert.Empty(messages);
    }

    /// <summary>
    /// Bits are counted from the lowest one of the first byte: bit 504 is 8 * 63, so it is the
    /// lowest bit of byte 63. The change is made in a copy, because all rounds share the same sound
    /// bytes.
    /// </summary>
    private byte[] Flipped(int[] bits)
    {
        var damaged = file.ToArray();
        foreach (var bit in bits) damaged[bit / 8] ^= (byte)(1 << (bit % 8));
        return damaged;
    }

    /// <summary>
    /// The first start has to return all entries and still be able to save. The second one has to
    /// find the new entry and show no message, which proves that the repair was lasting.
    /// </summary>
    private void AssertSurvives(byte[] damaged, string what)
    {
        // Deletes whatever the round before left in the folder, so that nothing but the two files
        // below can help or disturb the start.
        foreach (var old in Directory.GetFiles(folder.Path)) File.Delete(old);
        File.WriteAllBytes(folder.PathOf("player.db"), damaged);
        File.WriteAllBytes(folder.PathOf("player.copy.db"), copy);
        Open(store =>
        {
            Assert.True(entries.All(entry => store.Get(entry.Key) == entry.Value), what);
            store.Set("more", "1");
            Assert.True(store.IsSaved, what);
        });
        var messages = Open(store => Assert.True(store.Has("more"), what));
        Assert.True(messages.Count == 0, what);
    }

    private void Run(string name, string sql)
    {
        // Without pooling, disposing the connection really closes the file. A pooled one would
        // stay open and could block deleting or replacing it.
        using var database = new SqliteConnection($"Data Source={folder.PathOf(name)};Pooling=false");
        database.Open();
        using var command = new SqliteCommand(sql, database);
        command.ExecuteNonQuery();
    }

    /// <summary>Opens the store as a start of the game does. Returns the messages that the player was shown.</summary>
    private IReadOnlyList<string> Open(Action<Preferences> use)
    {
        using var data = new DataFolder(folder.Path, Log.Silent);
        using var store = new Preferences(data, "player");
        use(store);
        // The messages are turned into texts before the store and then the folder are disposed, so
        // the list doesn't contain anything reported while they close.
        return [.. data.Messages.Select(message => $"{message}")];
    }
}
