/*
 * Plays several runs of the game on one folder and checks what survives from run to run, including
 * damage, loss, locks and clock changes in between. Play is one complete run: it opens the folder,
 * starts a game, lets the test act and closes everything again. Between two runs a test is free to
 * change the files or the device time. The device time is a field that the running game reads
 * through a callback; messages holds those of the latest run, while log lines add up over all
 * runs.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Microsoft.Data.Sqlite;

namespace Dornapel.Tests.PlayerData;

public sealed class SavedGameTests : IDisposable
{
    private readonly TempFolder folder = new();
    private readonly List<string> logLines = [];
    private IReadOnlyList<string> messages = [];
    private DateTime now = new(2025, 12, 31, 23, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void The_players_possessions_are_there_at_the_next_start()
    {
        Play(game =>
        {
            game.MyDB.Grant(RewardTypes.Coin, 40);
            // Checked at once, because a refused spending would make the expected amount of the
            // next run wrong for another reason.
            Assert.True(game.MyDB.Spend(RewardTypes.MagicBowl, 1));
            game.TutorialManager.CompleteTutorial(TutorialDataType.HammerTutorial);
            game.SPrefs.SetFloat("half", 0.5f);
        });

        Play(game =>
        {
            Assert.Equal(Globalvariables.StartingGold + 40, game.MyDB.GetRewardData(RewardTypes.Coin));
            Assert.Equal(game.Globalvariables.FreeBoosterAmount - 1, game.MyDB.GetRewardData(RewardTypes.MagicBowl));
            Assert.True(game.TutorialManager.IsTutorialComplete(TutorialDataType.HammerTutorial));
            Assert.Equal(0.5f, game.SPrefs.GetFloat("half"));
        });
        Assert.Empty(messages);
    }

    [Theory]
    [InlineData("")]
    [InlineData("This was a database once, and the disk made it into something else.")]
    public void A_damaged_store_is_replaced_by_its_copy_and_the_player_is_told(string damage)
    {
        Play(game => game.MyDB.Grant(RewardTypes.Coin, 40));
        // The first run has ended, so its copy exists and the file is closed. The empty text
        // stands for a file cut to nothing, the other for one that is no database.
        File.WriteAllText(folder.PathOf("player.db"), damage);

        // The 40 coins prove that the copy includes the last grant of the earlier run, not just
        // the state at its start.
        Play(game => Assert.Equal(Globalvariables.StartingGold + 40, game.MyDB.GetRewardData(RewardTypes.Coin)));

        Assert.Equal(2, messages.Count);
        Assert.StartsWith("Your saved game was damaged.", messages[0]);
        Assert.StartsWith("You play on from its copy", messages[1]);
        Assert.True(File.Exists(folder.PathOf("player.db.damaged")));
    }

    [Fact]
    public void A_lost_store_is_replaced_by_its_copy_even_if_its_journal_remains()
    {
        Play(game =>
        {
            // These entries fill many pages of the database. The journal of the next run has only the pages that changed.
            for (var number = 0; number < 500; number++) game.SPrefs.SetInt($"entry {number}", number);
        });
        Play(game =>
        {
            game.MyDB.Grant(RewardTypes.Coin, 40);
            // The journal is copied while the game runs, because SQLite removes it when the last
            // connection closes.
            File.Copy(folder.PathOf("player.db-wal"), folder.PathOf("journal"));
        });
        File.Delete(folder.PathOf("player.db"));
        // The journal now lies beside no database. It has just the few pages of the second run, so
        // building a database from it alone would lose most of the 500 entries.
        File.Move(folder.PathOf("journal"), folder.PathOf("player.db-wal"));

        Play(game =>
        {
            Assert.Equal(Globalvariables.StartingGold + 40, game.MyDB.GetRewardData(RewardTypes.Coin));
            Assert.All(Enumerable.Range(0, 500), number => Assert.Equal(number, game.SPrefs.GetInt($"entry {number}")));
        });
    }

    [Fact]
    public void A_store_with_a_damaged_entry_is_replaced_by_its_copy()
    {
        Play(game => game.MyDB.Grant(RewardTypes.Coin, 40));
        // Without pooling, disposing the connection really closes the file, and the next run finds
        // it free.
        using (var database = new SqliteConnection($"Data Source={folder.PathOf("player.db")};Pooling=false"))
        {
            database.Open();
            using var damage = database.CreateCommand();
            damage.CommandText = "UPDATE entries SET value = 'jam' WHERE key = $key";
            damage.Parameters.AddWithValue("$key", Cryptor.GetSha1Hash(new StoreKeys().IntSalt + DBKeys.CoinsStorage));
            // Exactly one row must change. With a wrong key the update would touch nothing, and
            // the test would pass without any damage.
            Assert.Equal(1, damage.ExecuteNonQuery());
        }

        // This run meets the damaged entry and writes on top of the copy. The third run then
        // proves that the repaired store is kept: 40 coins and 1 more.
        Play(game => game.MyDB.Grant(RewardTypes.Coin, 1));

        Play(game => Assert.Equal(Globalvariables.StartingGold + 40 + 1, game.MyDB.GetRewardData(RewardTypes.Coin)));
    }

    [Fact]
    public void A_missing_stock_counts_as_zero_whatever_its_unencrypted_counter_says()
    {
        Play(game => game.MyDB.Grant(RewardTypes.Coin, 40));
        using (var data = new DataFolder(folder.Path, Log.Silent))
        using (var store = new Preferences(data, "player"))
        {
            // Removes the encrypted stock and raises the readable counter, which must not be taken
            // as a substitute.
            store.Delete(Cryptor.GetSha1Hash(new StoreKeys().IntSalt + DBKeys.CoinsStorage));
            store.Set("Balance_Coin", "999999");
        }
        Play(game => Assert.Equal(0, game.MyDB.GetRewardData(RewardTypes.Coin)));
    }

    [Fact]
    public void Data_refused_by_the_disk_is_stored_with_the_next_write()
    {
        Play(game =>
        {
            using (var other = new SqliteConnection($"Data Source={folder.PathOf("player.db")};Pooling=false"))
            {
                other.Open();
                // SQLite allows one writer at a time, and this transaction takes that place at
                // once, so the grant inside the block can't reach the disk.
                using var hold = other.BeginTransaction();
                game.MyDB.Grant(RewardTypes.Coin, 40);
                Assert.Contains(logLines, line => line.Contains("can't be saved"));
            }
            // The lock is gone by now. Writing the star must also store the 40 coins, which until
            // then exist only in the running game.
            game.MyDB.Grant(RewardTypes.Star, 1);
        });

        Play(game =>
        {
            Assert.Equal(Globalvariables.StartingGold + 40, game.MyDB.GetRewardData(RewardTypes.Coin));
            Assert.Equal(1, game.MyDB.GetRewardData(RewardTypes.Star));
        });
    }

    [Fact]
    public void A_second_program_on_the_same_folder_is_refused()
    {
        using var first = new DataFolder(folder.Path, Log.Silent);

        // The first folder is still open here. Two programs writing to one save would overwrite
        // each other's progress.
        var refusal = Assert.Throws<StorageException>(() => new DataFolder(folder.Path, Log.Silent));

        Assert.Contains("already running", refusal.Message);
    }

    [Fact]
    public void A_running_game_can_be_copied_but_a_missing_one_is_not_created()
    {
        using var data = new DataFolder(folder.Path, Log.Silent);
        using var running = new Preferences(data, "player");
        running.Set("level", "7");
        var copy = new Preferences();

        copy.CopyFrom(folder.Path, "player");
        // Copying a game that doesn't exist must neither fail nor leave an empty database behind,
        // nor remove the level copied before.
        copy.CopyFrom(folder.Path, "missing");

        Assert.Equal("7", copy.Get("level"));
        Assert.False(File.Exists(folder.PathOf("missing.db")));
    }

    [Fact]
    public void A_clock_set_back_between_two_runs_makes_no_timer_longer()
    {
        Play(game => game.MyDB.Grant(RewardTypes.Unlimited_Life, 60));
        now = now.AddDays(-3);

        // Trusting the stored end time would give three days and 60 minutes. The last argument
        // allows a minute of difference for the time that the test itself takes.
        Play(game => Assert.Equal(60, Left(game).TotalMinutes, 1.0));
        now = now.AddMinutes(50);

        // Counting goes on from the new, earlier time: 60 minutes less 50 leaves 10.
        Play(game => Assert.Equal(10, Left(game).TotalMinutes, 1.0));
    }

    private static TimeSpan Left(GameRoot game) => game.Timers.Left(nameof(TimerKeys.UnlimitedPlayTimeTimer));

    private void Play(Action<GameRoot> play)
    {
        var log = new Log((_, line) => logLines.Add(line));
        using var data = new DataFolder(folder.Path, log);
        // The callback reads the field at each call, so a test changes the device time just by
        // assigning it. The game is disposed before its data, in reverse order of declaration.
        using var game = new GameRoot(new() { Data = data, Log = log, DeviceTime = () => now });
        play(game);
        // Copied as texts while the data is still open, since the tests read them after the run.
        messages = [.. data.Messages.Select(message => $"{message}")];
    }

    public void Dispose() => folder.Dispose();
}
