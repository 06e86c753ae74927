/*
 * Runs the staff's commands as separate processes against one server that lives in the test's own
 * process and keeps its documents in memory. The single test is a chain: later commands work on
 * the players, team, message and bindings that earlier ones left, so their order matters.
 * AssertOutput repeats a command that found no connection and compares the beginning of its text;
 * OutputOf starts the process, collects what it prints and ends it after a time limit.
 */
using System.Diagnostics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.Server;

/// <summary>The staff's commands against a real server.</summary>
public sealed class StaffTests : IDisposable
{
    private readonly TestServer server = new(store: new MemoryStore());

    public void Dispose() => server.Dispose();

    [Fact]
    public void Every_command_ends_and_does_what_it_promises()
    {
        AssertOutput("Players: 10, teams: 1.", "fill", "--few");
        // The whole output is the new player's id, which the commands below take as an argument.
        var player = AssertOutput("1", "bind", "a key");
        using (var staff = new Visitor(server.Host, TestCloud.StaffKey))
        {
            staff.Set(DocumentPaths.GetSavaUserDataDetails(player), new() { [DBKeys.GlobalAnalyticsDataKey] = "Much used" });
            // A team without members, which "tidy" deletes
            staff.Set(DocumentPaths.GetLBTeamData("empty"), []);
        }

        AssertOutput("{\"", "save", player);
        AssertOutput("Much used", "usage", player);
        AssertOutput("{\"LOCAL", "bindings", player);
        AssertOutput("{", "stats");
        AssertOutput("Done.", "lead", "testteam1", "t5");
        AssertOutput("Done.", "remove", "testteam1", "t5");
        AssertOutput("Done.", "add", "testteam1", "t5");
        AssertOutput("Done.", "delete-record", "t5");
        // The count of 1 covers just the team "empty". The other team still has members and has to
        // survive, because the next command expects to delete 1 team, too.
        AssertOutput("Deleted teams: 1.", "tidy");
        AssertOutput("Deleted teams: 1.", "delete-teams");
        // Any output begins with "", so this line checks nothing itself. It fetches the message's
        // id, which the next line expects in the list.
        var message = AssertOutput("", "send", "Sorry!", "--to", player, "--gift", "Coin=200");
        AssertOutput($"{message}\tSorry!\tCoin 200\tclaimed by 0", "messages", player);
        AssertOutput("Done.", "unsend", message);
        AssertOutput($"LOCAL is the only account of player {player}", "part", player, "LOCAL");
        AssertOutput("Done.", "delete-save", player);
        AssertOutput("Done.", "unbind", player);
        AssertOutput("Done.", "unbind-all");
    }

    /// <summary>Runs a command, expects this beginning of its output, and returns all of it.</summary>
    private string AssertOutput(string beginning, params string[] words)
    {
        string said;
        // On a busy machine, a command may give up before it is connected.
        do said = OutputOf(words);
        while (said.StartsWith("The documents can't be reached."));
        Assert.StartsWith(beginning, said);
        return said;
    }

    private string OutputOf(string[] words)
    {
        string[] arguments = [Path.Combine(AppContext.BaseDirectory, "Dornapel.Desktop.dll"), "cloud", .. words, "--tester",
            "--server", $"{server.Address}", "--data", server.Folder.PathOf("staff")];
        using var staff = Process.Start(new ProcessStartInfo("dotnet", arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["DORNAPEL_STAFF_KEY"] = TestCloud.StaffKey },
        })!;
        // The test itself has to end a command that never ends.
        using var timeout = new Timer(_ => staff.Kill(), null, Patience.Limit, Timeout.InfiniteTimeSpan);
        // Reading ends when the process closes its output, by finishing or by being killed. It has
        // to come before WaitForExit, since a process with a full pipe would wait for a reader and
        // not exit.
        var said = staff.StandardOutput.ReadToEnd().Trim();
        // Complaints count as output if there is nothing else, so AssertOutput can compare them as
        // well.
        if (said == "") said = staff.StandardError.ReadToEnd().Trim();
        staff.WaitForExit();
        return said;
    }
}
