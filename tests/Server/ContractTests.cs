/*
 * Runs the same tests against documents in memory, in a file, on a server and in Postgres: each
 * nested class only supplies Open and inherits the rest. Ann uses the first host and Bob the last,
 * so where there are two, whatever one writes has to reach the other through the stored documents.
 * Many tests therefore write as Ann and check as Bob. Hosts and visitors are opened at their first
 * use, and Dispose closes what was handed to Own.
 */
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Server;
using static Dornapel.Server.Collections;
using Dornapel.Tests.Server;

[assembly: AssemblyFixture(typeof(LocalPostgres))]

namespace Dornapel.Tests.Server;

/// <summary>
/// The behaviour that a game may rely on, wherever the documents are stored. Ann and Bob share a host, or use two hosts with the
/// same documents: two programs on one file, or two servers on one database.
/// </summary>
public abstract class ContractTests : IDisposable
{
    private const string Note = "Notes/1";

    /// <summary>
    /// Emptied from the top, so a visitor is closed before its host, and a host before the folder
    /// with its file.
    /// </summary>
    private readonly Stack<IDisposable> belongings = [];
    private ICloudHost[]? hosts;

    /// <summary>
    /// Open runs at first use, when the derived class is fully constructed, and may skip the test.
    /// Tasks running side by side must not be the first to come here.
    /// </summary>
    private ICloudHost[] Hosts => hosts ??= Open();

    private Visitor Ann => field ??= Own(new Visitor(Hosts[0], TestCloud.StaffKey));

    private Visitor Bob => field ??= Own(new Visitor(Hosts[^1], TestCloud.StaffKey));

    public sealed class InMemory : ContractTests
    {
        protected override ICloudHost[] Open() => [new LocalHost()];
    }

    public sealed class InOneFile : ContractTests
    {
        protected override ICloudHost[] Open()
        {
            // The folder is owned before the hosts, so it goes last, when neither has the file
            // open any more.
            var folder = Own(new TempFolder()).Path;
            return [Own(LocalHost.In(folder, Log.Silent)), Own(LocalHost.In(folder, Log.Silent))];
        }
    }

    public sealed class OnAServer : ContractTests
    {
        protected override ICloudHost[] Open() => [Own(new TestServer()).Host];
    }

    public sealed class OnPostgres(LocalPostgres postgres) : ContractTests
    {
        protected override ICloudHost[] Open()
        {
            Assert.SkipUnless(LocalPostgres.IsPossible, LocalPostgres.SkipReason);
            // Both servers get the same settings and so the same new database. It belongs to this
            // test alone, so player ids start at 1.
            var settings = new ServerSettings { Database = postgres.NewDatabase() };
            return [Own(new TestServer(settings)).Host, Own(new TestServer(settings)).Host];
        }
    }

    public void Dispose()
    {
        while (belongings.TryPop(out var each)) each.Dispose();
    }

    [Fact]
    public void Every_kind_of_write_works_and_several_succeed_or_fail_together()
    {
        Assert.Equal(CloudStatus.Missing, Ann.Await(Ann.Cloud.Read(Note)).Status);
        Ann.Set(Note, new()
        {
            ["z"] = "Crème \"brûlée\" 🍮\0",
            ["a"] = long.MaxValue,
            ["gone"] = true,
            ["n"] = 5,
            ["ids"] = new[] { "1" },
        });
        // Update changes only the named fields: n goes from 5 to 5 - 7 = -2, ids gains "2" but no
        // second "1", and gone disappears. Fields that exist keep their places and new ones follow
        // in the order written, as the list of keys below shows.
        Bob.Commit(Write.Update(Note, new()
        {
            ["gone"] = Fields.Delete,
            ["n"] = Fields.Increment(-7),
            ["ids"] = Fields.Union("2", "1"),
            ["at"] = Fields.ServerTime,
            ["gifts"] = new[] { new Fields { ["Amount"] = 3 } },
            ["none"] = null,
        }));
        var note = Ann.Read(Note)!;
        Assert.Equal(["z", "a", "n", "ids", "at", "gifts", "none"], note.Keys);
        // The \0 at the end of the text is gone.
        Assert.Equal(("Crème \"brûlée\" 🍮", long.MaxValue, -2), (note.Text("z"), note.Long("a"), note.Int("n")));
        Assert.Equal(["1", "2"], note.Texts("ids"));
        Assert.Equal(3, note.Maps("gifts")[0].Int("Amount"));
        // Each of these reads returns its default: the values are a text, a number that is too large, and null.
        Assert.Equal((7, 7, "7"), (note.Int("z", 7), note.Int("a", 7), note.Text("none", "7")));
        // The field holds whole seconds since 1970. The time is asked for after the write, so the
        // difference can't be negative.
        Assert.InRange((Ann.Await(Ann.Cloud.Time()).Value - DateTime.UnixEpoch).TotalSeconds - note.Long("at"), 0, 120);

        // In each of these three commits a valid deletion comes before the write that fails: an
        // update of a missing document, a text that is too large, and a collection that players
        // can't write to. If writes took effect one by one, the note would be gone; its unchanged
        // version shows that nothing happened.
        Assert.Equal(CloudStatus.Missing, Ann.Try(Write.Delete(Note), Write.Update("Notes/2", new() { ["n"] = 1 })));
        Assert.Equal(CloudStatus.Refused, Ann.Try(Write.Delete(Note), Write.Set("Notes/2", new() { ["n"] = new string('x', 300_000) })));
        Assert.Equal(CloudStatus.Refused, Ann.Try(Write.Delete(Note), Write.Set("_sessions/2", [])));
        Assert.Equal(note.Version, Bob.Read(Note)!.Version);

        Ann.Commit(Write.Set(Note, new() { ["only"] = 1 }), Write.Merge("Notes/2", new() { ["n"] = Fields.Increment(1) }));
        Assert.Equal(["only"], Bob.Read(Note)!.Keys);
        Ann.Commit(Write.Delete(Note));
        Assert.Equal(["2"], Bob.Find(new("Notes")).Select(document => document.Id));
    }

    [Fact]
    public void Queries_filter_sort_and_limit_and_skip_values_that_are_not_whole_numbers()
    {
        (string Id, string Country, object? Level)[] players =
        [
            ("1", "Peru", 9), ("10", "Peru", 10), ("2", "Peru", 10), ("3", "peru", 70),
            ("4", "Peru", "99"), ("5", "O'x\0", -3), ("6", "Peru", 1.5),
        ];
        Ann.Commit([.. players.Select(player =>
            Write.Set($"{Players}/{player.Id}", new() { ["Country"] = player.Country, ["ReachLevel"] = player.Level }))]);
        // The second document holds "8" as a text and not in a list, so WhereContains must pass
        // over it.
        Ann.Commit(Write.Set($"{Inbox}/1", new() { ["sendTo"] = new[] { "7", "8" } }), Write.Set($"{Inbox}/2", new() { ["sendTo"] = "8" }));
        foreach (var id in (string[])["2", "3", "1"]) Ann.Set($"{GlobalChat}/{id}", new() { ["1"] = "" });
        // NewestFirst leaves out a document without fields.
        Ann.Set($"{GlobalChat}/4", []);
        var all = new Query(Players);

        // Ids are sorted as texts, so 10 comes before 2.
        Assert.Equal("1 10 2 3 4 5 6", Ids(all));
        Assert.Equal("2 3", Ids(all.Take(2) with { After = "10" }));
        // Player 3 has level 70, then 10 and 2 share level 10 and are sorted by id, then come 1
        // with 9 and 5 with -3. Players 4 and 6 are left out, because "99" is a text and 1.5 is
        // not a whole number.
        Assert.Equal("3 10 2 1 5", Ids(all.OrderByDescending("ReachLevel")));
        Assert.Equal("5 1 10", Ids(all.OrderBy("ReachLevel").Take(3)));
        Assert.Equal("10 2", Ids(all.WhereEqual("Country", "Peru").OrderByDescending("ReachLevel").Take(2)));
        Assert.Equal("10 2", Ids(all.WhereGreater("ReachLevel", 9).WhereLess("ReachLevel", 70)));
        Assert.Equal("1 5", Ids(all.WhereLess("ReachLevel", 10)));
        Assert.Equal("1", Ids(all.WhereEqual("ReachLevel", 9)));
        Assert.Equal("", Ids(all.WhereEqual("ReachLevel", "9")));
        Assert.Equal("", Ids(all.WhereEqual("Country", "' OR ''='")));
        Assert.Equal("1", Ids(new Query(Inbox).WhereContains("sendTo", "8")));
        // The documents were written in the order 2, 3, 1, so the newest are 1 and 3, whatever
        // their ids.
        Assert.Equal("1 3", Ids(new Query(GlobalChat).NewestFirst().Take(2)));
        Assert.Equal(CloudStatus.Refused, Bob.Await(Bob.Cloud.Find(all.OrderBy("x'); DROP TABLE documents; --"))).Status);

        string Ids(Query query) => string.Join(' ', Bob.Find(query).Select(document => document.Id));
    }

    [Fact]
    public void Any_part_of_a_name_finds_it_regardless_of_case_even_after_a_change()
    {
        (string Id, string? Name)[] teams =
            [("71", "Banana Club"), ("72", "Öl/Essig"), ("73", "the banana"), ("8171", "x\0🍮y"), ("9", null)];
        Ann.Commit([.. teams.Select(team => Write.Set($"{Teams}/{team.Id}", new() { ["TeamName"] = team.Name, ["TeamID"] = team.Id }))]);

        Assert.Equal("71 73", Found("TeamName", "ANA"));
        Assert.Equal("71", Found("TeamName", "a c"));
        Assert.Equal("72", Found("TeamName", "öL/e"));
        Assert.Equal("8171", Found("TeamName", "🍮"));
        Assert.Equal("71 8171", Found("TeamID", "71"));
        Assert.Equal("", Found("TeamName", "%"));
        // A search must follow the current name: the old one may no longer find team 71, nor a
        // deleted team.
        Ann.Commit(Write.Update($"{Teams}/71", new() { ["TeamName"] = "Cherry" }), Write.Delete($"{Teams}/73"));
        Assert.Equal("", Found("TeamName", "banana"));
        Assert.Equal("71", Found("TeamName", "CHERRY"));
        // A search for a part of a text can't be sorted.
        Assert.Equal(
            CloudStatus.Refused,
            Bob.Await(Bob.Cloud.Find(new Query(Teams).WherePart("TeamName", "a").OrderBy("TeamScore"))).Status);

        string Found(string field, string part) =>
            string.Join(' ', Bob.Find(new Query(Teams).WherePart(field, part)).Select(document => document.Id));
    }

    [Fact]
    public void A_player_is_online_while_they_have_a_connection()
    {
        var cat = Own(new Visitor(Hosts[0], keyring: new(accountKey: Secrets.New())));
        var id = cat.SignIn().PlayerId;
        // Signing in has closed the connection. Without a server, only the next call opens a new one.
        cat.Read($"{Players}/{id}");
        Bob.WaitUntil(() => Online() == id);
        // Without a connection the player must vanish from the list on the other host too.
        cat.Cloud.IsUnplugged = true;
        Bob.WaitUntil(() => Online() == "");

        string Online() => string.Join(' ', Bob.Await(Bob.Cloud.Online([id, "nobody"])).Value!);
    }

    [Fact]
    public async Task The_last_places_go_to_as_many_players_as_fit_and_no_count_is_lost()
    {
        var crowd = Enumerable.Range(0, 8).Select(i => Own(new Visitor(Hosts[i % Hosts.Length], TestCloud.StaffKey))).ToList();
        // The tasks compete for three seats from all hosts at once. Each also adds 1 to a shared
        // count, which must reach 8.
        var seated = await Task.WhenAll(crowd.Select((player, i) => Task.Run(() =>
        {
            player.Commit(Write.Merge("Notes/count", new() { ["n"] = Fields.Increment(1) }));
            var hasSeat = false;
            // The function may run several times, because it starts again when the note it read
            // has changed meanwhile. It sets hasSeat anew in each run, so the value left at the
            // end belongs to the run that was carried out.
            var status = player.Await(player.Cloud.Change(async change =>
            {
                var seats = (await change.Read(Note))?.Texts("seats") ?? [];
                hasSeat = seats.Count < 3;
                if (!hasSeat) return;
                change.Set(Note, new() { ["seats"] = seats.Append($"{i}") });
                change.Set($"Seated/{i}", []);
            }));
            Assert.Equal(CloudStatus.Done, status);
            return hasSeat ? $"{i}" : null;
        })));

        Assert.Equal(8, Ann.Read("Notes/count")!.Int("n"));
        Assert.Equal(3, seated.Count(id => id is not null));
        // The results come in the order of the players, while the seats are in the order in which
        // they were taken, hence the sorting.
        Assert.Equal(seated.OfType<string>(), Ann.Read(Note)!.Texts("seats").Order());
        Assert.Equal(seated.OfType<string>(), Ann.Find(new("Seated")).Select(document => document.Id));
    }

    [Fact]
    public void A_change_runs_again_when_a_document_it_read_has_changed_and_returns_on_the_games_thread()
    {
        var thread = Environment.CurrentManagedThreadId;
        var seen = new List<int>();
        var result = Ann.Cloud.Change(async change =>
        {
            var price = (await change.Read("Notes/price"))?.Int("n") ?? 0;
            // A call on another thread is recorded as -1.
            seen.Add(thread == Environment.CurrentManagedThreadId ? price : -1);
            // Bob changes the price after Ann has read it, which makes her first run outdated. The
            // first run sees 0 and would pay 0; the second sees 4, leaves the price alone and pays
            // 4.
            if (price == 0) Bob.Set("Notes/price", new() { ["n"] = 4 });
            change.Set(Note, new() { ["paid"] = price });
        });

        // Nothing has run yet: the function starts only when Ann waits, which keeps it on this
        // thread.
        Assert.Empty(seen);
        Assert.Equal(CloudStatus.Done, Ann.Await(result));
        Assert.Equal([0, 4], seen);
        Assert.Equal(4, Bob.Read(Note)!.Int("paid"));
    }

    [Fact]
    public void A_change_is_dropped_if_its_player_has_signed_out_meanwhile()
    {
        Ann.SignIn();
        var status = Ann.Await(Ann.Cloud.Change(async change =>
        {
            await change.Read(Note);
            change.Set(Note, new() { ["n"] = 1 });
            // The sign-out comes after the read and the write but before the change is sent, so
            // the whole change must be refused.
            Ann.Cloud.SignOut();
        }));
        Assert.Equal((CloudStatus.Refused, null), (status, Ann.Read(Note)));
    }

    [Fact]
    public async Task A_write_sent_twice_counts_once()
    {
        // Both sendings carry the same receipt, by which the second is recognised, even on another
        // host. It is answered with Done like the first, but n stays 1 instead of 2.
        var call = new Call.Commit([Write.Merge(Note, new() { ["n"] = Fields.Increment(1) })], Receipt: Guid.NewGuid());
        foreach (var host in (ICloudHost[])[Hosts[0], Hosts[^1]])
        {
            using var connection = host.Connect(new(StaffKey: TestCloud.StaffKey), new NoWatcher());
            Assert.Equal(CloudStatus.Done, (await connection.Send(call)).Status);
        }
        Assert.Equal(1, Ann.Read(Note)!.Int("n"));
    }

    [Fact]
    public void A_listener_gets_all_matches_then_the_changes_and_catches_up_after_a_lost_connection()
    {
        SetLevels(("1", 10), ("2", 20), ("3", 30));
        List<string> heard = [], levels = [];
        var top = Bob.Cloud.Listen(new Query(Players).OrderByDescending("ReachLevel").Take(2),
            changes => heard.AddRange(changes.Select(change => $"{change.Kind} {change.Document.Id}")));
        Bob.Cloud.Listen($"{Players}/4", four => levels.Add(four?.Text("ReachLevel") ?? "missing"));
        Hear("Added 3", "Added 2");
        Bob.WaitUntil(() => levels is ["missing"]);

        // Player 1 rises to 11 but stays below the top two, which have 30 and 25, so only the
        // change to player 2 is heard.
        SetLevels(("2", 25), ("1", 11));
        Hear("Modified 2");
        SetLevels(("4", 40));
        Hear("Removed 2", "Added 4");
        SetLevels(("4", 1));
        Hear("Removed 4", "Added 2");

        Bob.Cloud.IsUnplugged = true;
        Assert.Equal(CloudStatus.Offline, Bob.Await(Bob.Cloud.Read(Note)).Status);
        Ann.Commit(Write.Delete($"{Players}/3"), Write.Delete($"{Players}/4"));
        Bob.Cloud.IsUnplugged = false;
        // Bob hears the difference between the list he last had and the present one. That was 3
        // and 2; now 3 is deleted and 1 moves up with level 11. The deletion of 4 isn't reported,
        // as it had already left the list.
        Hear("Removed 3", "Added 1");
        Assert.Equal(["2", "1"], top.Documents.Select(document => document.Id));

        top.Dispose();
        SetLevels(("4", 99));
        // The other listener serves as a clock: once it has heard 99, news of the same write would
        // have reached the closed one too, if it still listened.
        Bob.WaitUntil(() => levels is [.., "99"]);
        Assert.Equal(["missing", "40", "1"], levels[..3]);
        Assert.Empty(heard);

        void SetLevels(params (string Id, int Level)[] players) =>
            Ann.Commit([.. players.Select(player => Write.Set($"{Players}/{player.Id}", new() { ["ReachLevel"] = player.Level }))]);

        void Hear(params string[] changes)
        {
            Bob.WaitUntil(() => heard.Count >= changes.Length);
            Assert.Equal(changes, heard);
            heard.Clear();
        }
    }

    [Fact]
    public void A_full_list_stays_correct_while_many_enter_and_leave_it()
    {
        var dice = new Dice(1);
        var query = new Query(Players).OrderByDescending("ReachLevel").Take(5);
        var top = Bob.Cloud.Listen(query, _ => { });
        for (var round = 0; round < 20; round++)
        {
            // In some rounds nearly all leave, in others nearly all join.
            var leaversInTen = dice.Next(10);
            // About two thirds of the 150 ids are written in each round. With leaversInTen at 8,
            // some 80 percent of those are deleted, which often empties the top five and forces
            // others to move up.
            Ann.Commit([.. Enumerable.Range(0, 150).Where(_ => dice.Next(3) > 0).Select(id => LeaveOrJoin(id, leaversInTen))]);
            var right = Versions(Ann.Find(query));
            Bob.WaitUntil(() => Versions(top.Documents) == right);
        }

        Write LeaveOrJoin(int id, int leaversInTen) => dice.Next(10) < leaversInTen
            ? Write.Delete($"{Players}/{id}")
            : Write.Set($"{Players}/{id}", new() { ["ReachLevel"] = dice.Next(50) });

        // The version is part of the text, so a listed document with outdated contents is noticed
        // as well as a wrong order.
        static string Versions(IEnumerable<Document> documents) =>
            string.Join(' ', documents.Select(document => $"{document.Id}:{document.Version}"));
    }

    [Fact]
    public async Task Each_new_account_gets_the_next_id_and_keeps_it_on_any_device()
    {
        var keys = Enumerable.Range(0, 6).Select(_ => Secrets.New()).ToList();
        // Opened here, because the tasks below must not open the hosts at the same time.
        var opened = Hosts;
        // Six sign-ins at once, spread over the hosts, must get six different ids without a gap,
        // in any order.
        var accounts = await Task.WhenAll(keys.Select((key, i) => Task.Run(() => SignIn(key, opened[i % opened.Length]))));
        Assert.Equal(["1", "2", "3", "4", "5", "6"], accounts.Select(account => account.PlayerId).Order());
        Assert.All(accounts, account => Assert.True(account.IsNew));

        Assert.Equal(accounts[0] with { IsNew = false }, SignIn(keys[0], Hosts[0]));
        // The player is bound to a local account and to a device.
        Assert.Equal(["LOCAL", "Device"], Bob.Read($"{Bindings}/{accounts[0].PlayerId}")!.Keys);

        // Each visitor brings nothing but the account key, as a new device would.
        static Account SignIn(string key, ICloudHost host)
        {
            using var visitor = new Visitor(host, keyring: new(accountKey: key));
            return visitor.SignIn();
        }
    }

    /// <summary>
    /// Returns one or two hosts that share the same documents, empty at the start of each test.
    /// Whatever needs closing has to go through Own.
    /// </summary>
    protected abstract ICloudHost[] Open();

    private T Own<T>(T thing) where T : IDisposable
    {
        belongings.Push(thing);
        return thing;
    }
}
