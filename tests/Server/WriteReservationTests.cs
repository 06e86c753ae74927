/*
 * Checks that two players who write the same document don't lock each other out. In both tests a
 * background task keeps writing as Eve until isOver is set, while Ann works in the foreground. The
 * first test lets Ann's slow change compete with successful writes, on one server or on two that
 * share a database; the second measures her speed while Eve's writes are refused.
 */
using System.Diagnostics;
using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests.Server;

/// <summary>Ann changes a document that Eve may write, too.</summary>
public sealed class WriteReservationTests(LocalPostgres postgres)
{
    private const string Jackpot = $"{Collections.Jackpot}/SpinRootData";

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_change_succeeds_while_another_player_keeps_rewriting_the_document(bool hasTwoServers)
    {
        if (hasTwoServers) Assert.SkipUnless(LocalPostgres.IsPossible, LocalPostgres.SkipReason);
        var settings = new ServerSettings { Database = hasTwoServers ? postgres.NewDatabase() : null };
        using var server = new TestServer(settings);
        using var other = hasTwoServers ? new TestServer(settings) : null;
        using var ann = new Visitor(server.Host);
        // With two servers, Eve writes through the other one, so the servers have nothing but the
        // database in common.
        using var eve = new Visitor((other ?? server).Host);
        ann.SignIn();
        eve.SignIn();
        var isOver = false;
        var rewriting = Task.Run(() =>
        {
            for (var n = 0; !isOver; n++) eve.Set(Jackpot, new() { ["UserId"] = eve.Id, ["n"] = n });
        });

        var status = ann.Await(ann.Cloud.Change(async change =>
        {
            await change.Read(Jackpot);
            // Ann's change is slow: nothing sets this event, so the wait lasts until its time-out.
            using var neverSet = new ManualResetEventSlim();
            neverSet.Wait(millisecondsTimeout: 100);
            change.Set(Jackpot, new() { ["UserId"] = ann.Id });
        }));
        // Eve's loop has to end before the method does, because her visitor is disposed there.
        // Awaiting it also brings up an exception from her writes.
        isOver = true;
        await rewriting;
        Assert.Equal(CloudStatus.Done, status);
    }

    [Fact]
    public async Task Deliberately_refused_writes_do_not_block_a_document()
    {
        using var server = new TestServer(store: new MemoryStore());
        using var ann = new Visitor(server.Host);
        ann.SignIn();
        ann.Set(Jackpot, new() { ["UserId"] = ann.Id });
        using var eveBeforeSignIn = server.Host.Connect(new(), new NoWatcher());
        var signedIn = await eveBeforeSignIn.Send(new Call.SignIn(Account.Local, Proof: Secrets.New(), Device: Secrets.New()));
        using var eve = server.Host.Connect(new(signedIn.Session), new NoWatcher());
        var isOver = false;
        // Versions are timestamps. So 1 is never the right one, and the server refuses all these writes.
        var call = new Call.Commit([Write.Delete(Jackpot)], new Dictionary<string, long> { [Jackpot] = 1 });
        var asking = Task.Run(async () =>
        {
            while (!isOver) Assert.Equal(CloudStatus.Conflict, (await eve.Send(call)).Status);
        });

        // A hundred writes may take 20 seconds together, an average of 0.2 seconds each, while Eve
        // sends a new refused write as soon as the last one is answered.
        var began = Stopwatch.GetTimestamp();
        for (var n = 0; n < 100; n++) ann.Set(Jackpot, new() { ["UserId"] = ann.Id, ["n"] = n });
        var seconds = Stopwatch.GetElapsedTime(began).TotalSeconds;
        Assert.True(seconds <= 20, $"Ann's writes had to wait: they took {seconds} s.");
        isOver = true;
        // A failed assertion inside the task would go unnoticed without this await.
        await asking;
    }
}
