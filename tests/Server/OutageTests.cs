/*
 * Breaks one part at a time, such as the connection, a server, the database or a file, and checks
 * what players are then told and what is really stored. Where a cable is used, the player reaches
 * the server through it, while staff connect directly and can see or change documents the player
 * is cut off from. Several tests judge the outcome by the number n in one shared document.
 * Failures are noticed only after a while, so the tests wait for each state before they take the
 * next step.
 */
using System.Collections.Concurrent;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Server;

namespace Dornapel.Tests.Server;

/// <summary>Connections, servers, databases and files fail, and every call still returns the truth.</summary>
public sealed class OutageTests(LocalPostgres postgres)
{
    private const string Save = $"{Collections.Saves}/1";

    /// <summary>
    /// Adds to the stored number instead of replacing it, so a write that is lost or applied twice
    /// shows in the total.
    /// </summary>
    private static Write OneMore => Write.Merge(Save, new() { ["n"] = Fields.Increment(1) });

    [Fact]
    public void A_write_with_a_lost_answer_is_sent_again_and_counts_once()
    {
        using var server = new TestServer(store: new MemoryStore());
        using var cable = new Cable(server.Address);
        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        using var ann = new Visitor(new RemoteHost([cable.Address], Log.Silent) { Timeout = server.Host.Timeout });
        ann.SignIn();
        Assert.Null(ann.Read(Save));

        cable.SwallowsAnswers = true;
        var write = ann.Cloud.Commit(OneMore);
        // The document was missing before, so once staff see it, the server has stored the write
        // although ann got no answer. Cutting the cable earlier could lose the request itself, and
        // the test would no longer cover a repeated write.
        staff.WaitUntil(() => staff.Read(Save) is not null);
        cable.IsCut = true;
        ann.WaitUntil(() => !ann.Cloud.IsOnline);
        // Answers must pass again before the cable is restored, or the answer to the repeated
        // write could be swallowed too.
        cable.SwallowsAnswers = false;
        cable.IsCut = false;

        Assert.Equal(CloudStatus.Done, ann.Await(write));
        Assert.Equal(1, ann.Read(Save)!.Int("n"));
    }

    [Fact(DisableParallelization = true)]
    public void A_silent_server_leaves_a_write_unknown_and_makes_a_read_fail_instead_of_finding_nothing()
    {
        using var server = new TestServer(store: new MemoryStore());
        using var cable = new Cable(server.Address);
        using var ann = new Visitor(new RemoteHost([cable.Address], Log.Silent) { Timeout = TimeSpan.FromSeconds(1) }, TestCloud.StaffKey);
        // Shows that the link works and that a healthy read reports the document as missing, so
        // the failure below can only come from the silence.
        ann.WaitUntil(() => ann.Await(ann.Cloud.Read(Save)).IsMissing);

        cable.SwallowsAnswers = true;
        var write = ann.Cloud.Commit(OneMore);
        var read = ann.Cloud.Read(Save);
        var change = ann.Cloud.Change(documents => documents.Read(Save));
        Assert.True(ann.Await(read).HasFailed);
        Assert.True(ann.Await(change) is CloudStatus.Failed or CloudStatus.Offline);
        var writeStatus = ann.Await(write);
        if (writeStatus == CloudStatus.Unknown) return;

        // On a very busy machine the write may not even have been sent in time.
        Assert.NotEqual(CloudStatus.Done, writeStatus);
        // Any status but Unknown claims that nothing was stored. Staff check this directly at the
        // server, past the silent cable.
        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        Assert.Null(staff.Read(Save));
    }

    [Fact]
    public void A_game_without_its_server_is_offline_and_later_catches_up_as_the_same_player()
    {
        using var server = new TestServer();
        using var cable = new Cable(server.Address);
        using var ann = new Visitor(new RemoteHost([cable.Address], Log.Silent) { Timeout = server.Host.Timeout });
        ann.SignIn();
        // Starts at -1 because 0 already means that the listener was told of a missing document.
        var count = -1;
        ann.Cloud.Listen(Save, save => count = save?.Int("n") ?? 0);
        ann.Commit(OneMore);

        cable.IsCut = true;
        server.Stop();
        ann.WaitUntil(() => !ann.Cloud.IsOnline);
        Assert.Equal((CloudStatus.Offline, CloudStatus.Offline), (ann.Try(OneMore), ann.Await(ann.Cloud.Read(Save)).Status));
        Assert.Equal(CloudStatus.Offline, ann.Await(ann.Cloud.Fetch("any.json")).Status);

        server.Start();
        using var staff = new Visitor(server.Host, TestCloud.StaffKey);
        staff.Commit(OneMore);
        cable.IsCut = false;
        // The total is ann's first write plus the one by staff during the outage. Her own attempt
        // while offline must not be sent later, or it would be 3.
        ann.WaitUntil(() => ann.Cloud.IsOnline && count == 2);
        Assert.Equal("1", ann.Id);
    }

    [Fact]
    public void Players_continue_on_the_other_server_and_listeners_survive_a_database_outage()
    {
        Assert.SkipUnless(LocalPostgres.IsPossible, LocalPostgres.SkipReason);
        var settings = new ServerSettings { Database = postgres.NewDatabase() };
        using TestServer first = new(settings), second = new(settings);
        var host = new RemoteHost([first.Address, second.Address], Log.Silent) { Timeout = first.Host.Timeout };
        using var ann = new Visitor(host, TestCloud.StaffKey);
        var count = -1;
        ann.Cloud.Listen(Save, save => count = save?.Int("n") ?? 0);
        ann.Commit(OneMore);

        // The client chooses one of the two addresses, so the test has to look which server holds
        // the connection before it stops that one.
        var serverOfAnn = first.Connections > 0 ? first : second;
        serverOfAnn.Stop();
        ann.Commit(OneMore);
        ann.WaitUntil(() => count == 2);

        // No server is notified of this change, so it can be found only by reading again after the outage.
        LocalPostgres.Run(settings.Database, """
            UPDATE documents SET body = '{"n":7}', version = version + 1;
            COMMIT;
            SELECT pg_terminate_backend(pid) FROM pg_stat_activity WHERE datname = current_database() AND pid <> pg_backend_pid();
            """);
        // The script commits the 7 before it ends all other connections to the database, so a read
        // after the outage finds it.
        ann.WaitUntil(() => count == 7);
        // Attempts may fail until the server has reached the database again. Setting a fixed value
        // can be repeated without harm, unlike an increment.
        ann.WaitUntil(() => ann.Try(Write.Set(Save, new() { ["n"] = 8 })) == CloudStatus.Done);
        ann.WaitUntil(() => count == 8);
    }

    /// <summary>
    /// Position 0 destroys the start of the file, and 40,000 a part further in. The 30 texts of
    /// 3,000 characters are there to make the file long enough for the second case.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(40_000)]
    public void A_server_refuses_to_start_with_a_damaged_file_and_leaves_the_file_unchanged(int position)
    {
        using var server = new TestServer();
        using (var staff = new Visitor(server.Host, TestCloud.StaffKey))
            for (var n = 0; n < 30; n++) staff.Set($"{Collections.Saves}/{n}", new() { ["text"] = new string('x', 3000) });
        server.Stop();
        var file = server.Folder.PathOf("documents.db");
        // OpenWrite doesn't shorten an existing file, so only the 5,000 bytes from the position on
        // are replaced.
        using (var stream = File.OpenWrite(file))
        {
            stream.Position = position;
            stream.Write(new byte[5000]);
        }
        var damaged = File.ReadAllBytes(file);

        Assert.Contains(file, Assert.Throws<SettingException>(server.Start).Message);
        Assert.Equal(damaged, File.ReadAllBytes(file));
    }

    [Fact]
    public void A_failing_store_is_logged_only_once_and_so_is_its_return()
    {
        var lines = new ConcurrentQueue<string>();
        var store = new MoodyStore();
        using var host = new LocalHost(store, new((_, line) => lines.Enqueue(line)));
        using var ann = new Visitor(host);
        ann.Commit(OneMore);
        ann.Cloud.Listen(Save, _ => { });

        store.IsAway = true;
        // Each of the five rounds has a failing read and a failing write, yet a single line may be
        // logged.
        for (var n = 0; n < 5; n++) Assert.True(ann.Await(ann.Cloud.Read(Save)).HasFailed && ann.Try(OneMore) != CloudStatus.Done);
        Assert.Equal("The documents can't be reached: The disk is full.", Assert.Single(lines));

        store.IsAway = false;
        // The second line is the notice that the store is back.
        ann.WaitUntil(() => ann.Await(ann.Cloud.Read(Save)).IsThere && lines.Count == 2);
    }

    [Fact]
    public void A_player_learns_that_a_certificate_is_untrusted_or_that_a_server_has_no_https()
    {
        using var untrusted = new UntrustedHost();
        using var ann = new Visitor(new RemoteHost([untrusted.Address], Log.Silent));
        ann.WaitUntil(() => ann.Cloud.IsUntrusted);
        Assert.Null(ann.Cloud.AddressWithoutHttps);

        using var unready = new UntrustedHost(hasCertificate: false);
        using var cleo = new Visitor(new RemoteHost([unready.Address], Log.Silent));
        cleo.WaitUntil(() => !cleo.Cloud.IsOnline);
        // Without a certificate to judge, the player is just offline, and neither of the two
        // specific reasons may be given.
        Assert.Equal((false, null), (cleo.Cloud.IsUntrusted, cleo.Cloud.AddressWithoutHttps));

        using var server = new TestServer(store: new MemoryStore());
        // Same host and port as the running server, but asked for over https.
        using var bob = new Visitor(new RemoteHost([new($"https://{server.Address.Authority}/")], Log.Silent));
        bob.WaitUntil(() => bob.Cloud.AddressWithoutHttps == server.Address.Authority);
        Assert.False(bob.Cloud.IsUntrusted);
    }

    [Fact]
    public void A_damaged_file_is_set_aside_and_the_same_account_gets_a_new_player_id()
    {
        using TempFolder shared = new(), own = new();
        using var data = new DataFolder(own.Path, Log.Silent);
        Account before;
        // The other visitor signs in first and takes id 1, so ann gets 2 and her later change of
        // id can be seen. Her keyring lies in a folder of its own and outlives the damage to the
        // shared one.
        using (var host = LocalHost.In(shared.Path, Log.Silent))
        using (Visitor first = new(host), ann = new(host, keyring: new(data)))
        {
            Assert.Equal("1", first.SignIn().PlayerId);
            before = ann.SignIn();
            Assert.Equal("2", before.PlayerId);
        }
        File.WriteAllText(shared.PathOf("documents.db"), new string('x', 5000));

        using (var host = LocalHost.In(shared.Path, Log.Silent))
        using (var ann = new Visitor(host, keyring: new(data)))
        {
            // The device remembers the old id until the host answers.
            Assert.Equal("2", ann.Id);
            // This read brings the host's first answer, after which the remembered id must be
            // gone.
            Assert.Null(ann.Read(Save));
            Assert.Null(ann.Cloud.PlayerId);
            // The new store numbers players from 1 again, while everything else in the account
            // stays equal.
            Assert.Equal(before with { PlayerId = "1" }, ann.SignIn());
        }
        Assert.Single(Directory.GetFiles(shared.Path, "*.damaged-*"));
    }
}
