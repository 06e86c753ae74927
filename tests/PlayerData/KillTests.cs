/*
 * Starts the desktop program as a process of its own, kills it amid a long run of grants and
 * spends, and checks that the save holds the state from before or after a whole write. Each player
 * is one parallel run with its own dice and temporary folder, so the runs share nothing but their
 * result array. A run repeats the same round: draw amounts, start, wait for the journal to grow,
 * kill, reopen the save and look it up among the possible states. The state found after one kill
 * is the starting point of the next round.
 */
using System.Diagnostics;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.PlayerData;

public sealed class KillTests
{
    private const int Players = 4;
    private const int KillsPerPlayer = 6;
    private const int WritesPerProgram = 1600;

    /// <summary>
    /// Turns a number of writes into a journal size to wait for: a draw of 100 means 409,600 bytes.
    /// Draws reach only up to three quarters of the 1600 writes, so that the kill tends to come
    /// before the end.
    /// </summary>
    private const int MinJournalBytesPerWrite = 4096;

    [Fact]
    public void A_killed_program_leaves_the_save_as_before_or_after_a_write()
    {
        var killedHalfway = new int[Players];
        // Each run writes only to its own slot, so the array needs no lock.
        Parallel.For(0, Players, player => killedHalfway[player] = PlayAndKill(new Dice((ulong)player)));
        // Without this check, the test would also pass if every kill came before the first write
        // or after the last.
        Assert.True(killedHalfway.Sum() > 0, "Every program was killed too early or too late to say anything.");
    }

    /// <returns>The number of programs that were killed between their first and their last write.</returns>
    private static int PlayAndKill(Dice dice)
    {
        using var folder = new TempFolder();
        var journal = new FileInfo(Path.Combine(folder.Path, "player.db-wal"));
        var killedHalfway = 0;
        var before = ReadState(folder.Path);
        for (var kill = 0; kill < KillsPerPlayer; kill++)
        {
            // ToArray fixes the drawn amounts. They are read twice, for the program's arguments
            // and for the expected states, and a lazy sequence would draw new numbers the second
            // time.
            var grants = Enumerable.Range(0, WritesPerProgram / 2).Select(_ => dice.Next(1, 9)).ToArray();
            var spends = Enumerable.Range(0, WritesPerProgram / 2).Select(_ => dice.Next(1, 9)).ToArray();
            using (var program = Start(folder.Path, grants.Select(n => $"coins={n}"), spends.Select(n => $"coins={n}")))
            {
                // Waits for an amount of data, not for a time, because the speed depends on the computer.
                var bytesBeforeKill = dice.Next(0, WritesPerProgram * 3 / 4) * MinJournalBytesPerWrite;
                // Polls about every millisecond. The loop also ends when the program finishes by
                // itself, so a journal that stays too small can't hang the test.
                while (!program.WaitForExit(1) && !HasGrownTo(bytesBeforeKill)) { }
                program.Kill();
                // Kill returns before the process is gone, and ReadState can't open the folder
                // while another program holds it.
                program.WaitForExit();
            }

            var after = ReadState(folder.Path);
            var possible = States(before, grants, spends);
            // Earned and Spent only grow, so a state on the way down differs from one with equal
            // coins on the way up.
            var index = possible.IndexOf(after);
            Assert.True(index >= 0, $"{before} became {after}, which no write leaves behind.");
            if (index > 0 && index < possible.Count - 1) killedHalfway++;
            before = after;
        }
        return killedHalfway;

        bool HasGrownTo(int bytes)
        {
            // FileInfo caches its figures, so without Refresh the length would never change.
            journal.Refresh();
            return journal.Exists && journal.Length >= bytes;
        }
    }

    /// <summary>The states before the first write and after each.</summary>
    private static List<State> States(State state, int[] grants, int[] spends)
    {
        var states = new List<State> { state };
        foreach (var amount in grants)
        {
            state = new(state.Coins + amount, state.Earned + amount, state.Spent, Balance: state.Coins + amount);
            states.Add(state);
        }
        foreach (var amount in spends)
        {
            state = new(state.Coins - amount, state.Earned, state.Spent + amount, Balance: state.Coins - amount);
            states.Add(state);
        }
        return states;
    }

    private static State ReadState(string path)
    {
        using var data = new DataFolder(path, Log.Silent);
        using var game = new GameRoot(new() { Data = data });
        // A kill must not count as damage, which would be reported to the player here.
        Assert.Empty(data.Messages);
        var balance = game.CurrencyBalance;
        return new(
            game.MyDB.GetRewardData(RewardTypes.Coin),
            balance.GetCurrencyKey(RewardTypes.Coin, CurrenyBalanceType.Earn),
            balance.GetCurrencyKey(RewardTypes.Coin, CurrenyBalanceType.Spend),
            balance.GetCurrencyKey(RewardTypes.Coin, CurrenyBalanceType.Balance));
    }

    private static Process Start(string path, IEnumerable<string> grants, IEnumerable<string> spends)
    {
        // All grants come before all spends, the order in which States computes its list.
        string[] words =
        [
            Path.Combine(AppContext.BaseDirectory, "Dornapel.Desktop.dll"), "player", "--tester", "--data", path,
            .. grants.SelectMany(n => new[] { "--grant", n }), .. spends.SelectMany(n => new[] { "--spend", n }),
        ];
        return Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true, RedirectStandardError = true })!;
    }

    /// <summary>The figures that one write changes together.</summary>
    private readonly record struct State(long Coins, long Earned, long Spent, long Balance);
}
