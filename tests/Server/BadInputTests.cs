/*
 * Sends malformed, excessive, stalled and abandoned traffic and checks that it harms only its
 * sender. Most tests call Start, which sets the shared server field, and then talk over raw
 * sockets through Connect, Send, Receive and Ask, which lets them choose each byte; a few drive a
 * CallHandler on a LocalHost without a network. The timeout field bounds the waits on the sockets.
 * If a server was started, Dispose ends the test by asking it for the time and asserting that it
 * recorded no errors, so even tests with few assertions check this.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using System.Text.RegularExpressions;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests.Server;

/// <summary>Whatever one caller does, the server keeps serving the others.</summary>
public sealed class BadInputTests : IDisposable
{
    /// <summary>
    /// Its length goes into a single byte of a hand-made WebSocket frame below, which works up to
    /// 125 bytes.
    /// </summary>
    private const string Hello = """{"call":"hello"}""";

    /// <summary>
    /// xUnit creates the class anew for each test, so the time covers all socket waits of one test
    /// together.
    /// </summary>
    private readonly CancellationTokenSource timeout = new(Patience.Limit);
    private TestServer? server;

    public void Dispose()
    {
        if (server is null) return;
        // After every test the server still has to answer another player.
        using (var ann = new Visitor(server.Host)) ann.WaitUntil(() => ann.Await(ann.Cloud.Time()).IsThere);
        // The errors are read after the shutdown, so one that is recorded while the server stops
        // also fails the test.
        server.Dispose();
        Assert.Empty(server.Errors);
    }

    /// <summary>
    /// Each message gets a fresh connection, since the previous one should be gone. Ask turns the
    /// end of a connection into null.
    /// </summary>
    [Fact]
    public async Task Invalid_bytes_end_only_their_own_connection()
    {
        Start(new());
        const string secondHello = Hello;
        // The call after MaxStrangerCallBytes spaces is one that other tests get an answer to, so
        // its size alone must end the connection. The second hello is well formed too, but a
        // connection may greet only once.
        string[] messages =
        [
            "", "null", "[]", "{}", "{\"call\":\"rule\"}", "{\"call\":\"find\"}", "{\"call\":\"find\",\"query\":null}", secondHello,
            "\0\0\0", new string('[', 100_000), new string(' ', Wire.MaxStrangerCallBytes) + "{\"call\":\"about\"}",
            "{\"call\":\"find\",\"query\":{\"collection\":\"a\\u0000\"}}",
        ];
        foreach (var message in messages)
        {
            using var socket = await Connect(Hello);
            Assert.Null(await Ask(socket, message));
        }
        using (var withoutHello = await Connect()) Assert.Null(await Ask(withoutHello, "{\"call\":\"about\"}"));

        var dice = new Dice(1);
        // Plain TCP with random bytes instead of a web request. No answer is awaited; the check in
        // Dispose tells whether the server got over them.
        using var raw = new TcpClient(server!.Address.Host, server.Address.Port);
        await raw.GetStream().WriteAsync(Enumerable.Range(0, 2000).Select(_ => (byte)dice.Next(256)).ToArray());
    }

    /// <summary>
    /// Packs valid calls to JSON, swaps one part at a time for each replacement and gives what can
    /// still be read to a handler. The text "Peru", for example, becomes null, then [], then
    /// [null]. Any status will do as an answer, but the host must log nothing.
    /// </summary>
    [Fact]
    public async Task A_call_with_any_part_replaced_is_answered_or_dropped_without_an_error_in_the_server()
    {
        var faults = new List<string>();
        using var host = new LocalHost(log: new((_, line) => faults.Add(line))) { Rules = new RuleTable() };
        using var handler = new CallHandler(host, news => Wire.Pack(news));
        // This handler only creates an account. With its session the tested handler greets as a
        // signed-in player, so the changed calls run in that player's name.
        using (var guest = new CallHandler(host, _ => { }))
        {
            await guest.Answer(new Call.Hello());
            var signedIn = await guest.Answer(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New()));
            await handler.Answer(new Call.Hello(signedIn.Session));
        }
        var top = new Query(Collections.Players).WhereEqual("Country", "Peru").OrderByDescending("ReachLevel");
        var fields = new Fields { ["Country"] = "Peru", ["ReachLevel"] = Fields.Increment(1), ["ids"] = Fields.Union("1") };
        Call[] calls =
        [
            new Call.Listen(1, top),
            new Call.Find(top),
            new Call.SignIn(Account.Local, Secrets.New(), Secrets.New(), Adds: true),
            new Call.Commit([Write.Merge($"{Collections.Players}/1", fields)],
                Read: new Dictionary<string, long> { [$"{Collections.Saves}/1"] = 0 }),
            new Call.Commit([Write.Merge($"{Collections.Teams}/1", new() { ["Leader"] = "1", ["TeamUserIDs"] = "1" })]),
            new Call.Commit([Write.Merge($"{Collections.Lives}/2", new() { ["9223372036854775807"] = "1:Ann" })]),
            new Call.Commit([Write.Merge($"{Collections.Friends}/2", new() { ["UserGameFriendsData"] = "{}" })]),
            new Call.Commit([Write.Merge($"{Collections.GlobalChat}/1", new() { ["1"] = "{\"chatUserID\":\"1\"}" })]),
        ];
        string[] replacements =
        [
            "null", "[]", "[null]", "{}", "-1", "99", "1e999", "true", "\"\"", "\"/\"",
            "\"\\ud800\"", "[\"\\ud800\"]", "{\"\\ud800\":1}", "\"\\u0000\"",
            "\"null\"", "\"{\\\"gameFriends\\\":[null]}\"", "\"{\\\"chatUserID\\\":\\\"\\\\ud800\\\"}\"", $"\"{new string('9', 400)}\"",
        ];
        // The text comes first, so digits within a text are consumed with it and aren't replaced
        // on their own.
        const string textOrNumber = @"""(\\.|[^""])*""|\d+";
        const string list = @"\[[^\[\]]*\]";
        // Matches objects that contain no other object. The lookbehind wants a character in front,
        // which excludes the call itself: in {"a":{"b":1}} it finds {"b":1}, and in {"a":1}
        // nothing.
        const string innerObject = @"(?<=.)\{[^{}]*\}";
        string[] patterns = [textOrNumber, list, innerObject];
        var answered = 0;
        foreach (var text in calls.Select(call => Encoding.UTF8.GetString(Wire.Pack(call))))
        {
            foreach (var part in patterns.SelectMany(pattern => Regex.Matches(text, pattern)))
            {
                foreach (var replacement in replacements)
                {
                    var changed = text.Remove(part.Index, part.Length).Insert(part.Index, replacement);
                    if (Wire.ReadCall(Encoding.UTF8.GetBytes(changed)) is not { } call) continue;
                    // The reply is packed and read back too, because a strange value might fail
                    // only when it is sent.
                    var answer = Wire.Pack(await handler.Answer(call));
                    Assert.NotNull(Wire.ReadReply([.. answer.All.SelectMany(bytes => bytes)]));
                    Assert.True(faults.Count == 0, $"{changed}\n{faults.FirstOrDefault()}");
                    answered++;
                }
            }
        }
        // Guards against an empty success: if ReadCall turned down nearly everything, the loop
        // would pass without testing the handler.
        Assert.True(answered > 300, $"Only {answered} calls could be read.");
    }

    [Fact]
    public async Task A_flood_of_calls_is_slowed_down_and_too_many_connections_from_one_address_are_refused()
    {
        Start(new() { CallsPerSecond = 1, CallsAtOnce = 20, ConnectionsOfOneAddress = 3, SignInsOfOneAddressPerMinute = 2 });
        using var flood = await Connect(Hello);
        // At 20 calls at once and then one a second, answering all 300 would take about 280
        // seconds, so the test doesn't wait for that.
        for (var i = 0; i < 300; i++) await Send(flood, "{\"call\":\"about\"}");
        var served = 0;
        _ = Task.Run(async () =>
        {
            while (await Wire.Receive(flood, Wire.MaxReplyBytes, timeout.Token) is not null) served++;
        });

        using var other = await Connect(Hello);
        var signIn = Encoding.UTF8.GetString(Wire.Pack(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New())));
        // Two sign-ins a minute are allowed for the address, so the third fails although the
        // connection may still make calls.
        foreach (var status in (CloudStatus[])[CloudStatus.Done, CloudStatus.Done, CloudStatus.Failed])
            Assert.Equal(status, (await Ask(other, signIn))!.Status);
        using var third = await Connect(Hello);
        // Flood, other and third fill the limit of 3, so the handshake of a fourth is turned down
        // and Connect throws.
        await Assert.ThrowsAsync<WebSocketException>(() => Connect());
        Assert.InRange(served, 0, 100);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_call_with_a_large_answer_counts_as_several(bool listens)
    {
        // If every call counted as one, all 20 would fit into the allowance of 100 and be answered
        // at once. At about 50 each, two use it up, and every further one has to wait some 50
        // seconds.
        Start(new() { CallsPerSecond = 1, CallsAtOnce = 100 });
        using var staff = new Visitor(server!.Host, TestCloud.StaffKey);
        // A call that reads this document counts as about 50 calls.
        staff.Set($"{Collections.Bundles}/1", new() { ["x"] = new string('x', 200_000) });
        using var flood = await Connect(Hello);
        var served = 0;
        var allServed = Task.Run(async () =>
        {
            while (served < 20)
            {
                // News have no number.
                if ((await Receive(flood)).Number > 0) served++;
            }
        });
        var query = Query.One($"{Collections.Bundles}/1");
        for (var i = 1; i <= 20; i++)
        {
            // Replies repeat the number of their call, which tells them from the news that a
            // listener gets in between.
            Call call = listens ? new Call.Listen(i, query) : new Call.Find(query);
            await Send(flood, Encoding.UTF8.GetString(Wire.Pack(call with { Number = i })));
        }
        await Task.WhenAny(allServed, Task.Delay(TimeSpan.FromSeconds(3), timeout.Token));
        Assert.InRange(served, 0, 10);
    }

    [Fact]
    public async Task Behind_several_proxies_each_player_is_counted_by_their_own_address()
    {
        server = new(new() { Limits = new() { ConnectionsOfOneAddress = 1 }, Proxies = ["127.0.0.1", "10.0.0.0/8"] }, new MemoryStore());
        using var ann = await Connect(Hello, "203.0.113.1, 10.0.0.7");
        using var bob = await Connect(Hello, "203.0.113.2, 10.0.0.7");
        // A caller can write anything at the front of the header. The address behind it still
        // counts, and Ann already holds its only place.
        const string forgedAddress = "203.0.113.3";
        await Assert.ThrowsAsync<WebSocketException>(() => Connect(Hello, $"{forgedAddress}, 203.0.113.1, 10.0.0.7"));
        // A home has the 256 IPv6 networks from 2001:db8:0:100 to 2001:db8:0:1ff, which count as one address.
        using var cat = await Connect(Hello, "2001:db8:0:101::1");
        // 201 lies outside Cat's range of 100 to 1ff, so Dan counts as another home, while 1ff
        // below is refused.
        using var dan = await Connect(Hello, "2001:db8:0:201::1");
        await Assert.ThrowsAsync<WebSocketException>(() => Connect(Hello, "2001:db8:0:1ff::1"));
    }

    [Fact]
    public async Task Silent_connections_count_towards_the_limit_and_are_closed()
    {
        Start(new() { ConnectionsOfOneAddress = 3, SecondsToAnswer = 4 });
        var silent = Enumerable.Range(0, 3).Select(_ => new TcpClient(server!.Address.Host, server.Address.Port)).ToList();
        var connected = new List<WebSocket>();
        // The limit is 3, so the fourth attempt must throw at the latest. Without a limit, the
        // loop would stop at 4 and the assertion would fail.
        await Assert.ThrowsAsync<WebSocketException>(async () =>
        {
            // On a busy machine some connect before the silent ones are counted.
            while (connected.Count < 4) connected.Add(await Connect());
        });
        // WhenAny doesn't throw when a connection ends with an error.
        foreach (var client in silent) await Task.WhenAny(client.GetStream().CopyToAsync(Stream.Null, timeout.Token));
        // The copying ends when the server closes the connection or when the time is over, and
        // WhenAny hides which. This tells the two apart.
        Assert.False(timeout.IsCancellationRequested);
        using var next = await Connect(Hello);
    }

    [Fact]
    public async Task All_connections_of_a_player_share_one_limit()
    {
        Start(new() { CallsPerSecond = 1, CallsAtOnce = 20, FollowedBytes = 100_000 });
        using var otherPlayer = new Visitor(server!.Host);
        using var stranger = await Connect(Hello);
        var signIn = Encoding.UTF8.GetString(Wire.Pack(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New())));
        var signedIn = await Ask(stranger, signIn);
        var hello = Encoding.UTF8.GetString(Wire.Pack(new Call.Hello(signedIn!.Session)));
        var connections = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Connect(hello)));

        // Each list counts as 64 KB, even if it is empty. The server refuses a list only if the limit is already exceeded.
        var statuses = new List<CloudStatus>();
        // Each connection follows a different list. Before the first request nothing is counted,
        // before the second 64 KB, which is below the 100,000 bytes allowed, and before the third
        // 128 KB, which is above them.
        foreach (var (number, connection) in connections.Take(3).Index())
        {
            var listen = new Call.Listen(1, new Query(Collections.Players).Take(number + 1)) { Number = 1 };
            await Send(connection, Encoding.UTF8.GetString(Wire.Pack(listen)));
            Reply reply;
            // News have no number.
            do reply = await Receive(connection);
            while (reply.Number == 0);
            statuses.Add(reply.Status);
        }
        Assert.Equal([CloudStatus.Done, CloudStatus.Done, CloudStatus.Refused], statuses);

        var served = 0;
        foreach (var connection in connections)
        {
            // These are 400 calls. With an allowance of 20 for each connection, 160 would be
            // answered at once, more than the 100 accepted below; a shared allowance gives about
            // 20.
            for (var i = 0; i < 50; i++) await Send(connection, "{\"call\":\"about\"}");
            _ = Task.Run(async () =>
            {
                while (await Wire.Receive(connection, Wire.MaxReplyBytes, timeout.Token) is not null) Interlocked.Increment(ref served);
            });
        }
        otherPlayer.SignIn();
        otherPlayer.Set($"{Collections.Players}/{otherPlayer.Id}", new() { ["DisplayName"] = "Ann" });
        Assert.InRange(served, 0, 100);
        foreach (var connection in connections) connection.Abort();
    }

    [Fact]
    public async Task Cancelled_calls_are_not_carried_out()
    {
        using var host = new LocalHost();
        using var handler = new CallHandler(host, _ => { });
        await handler.Answer(new Call.Hello());
        var write = new Call.Commit([Write.Set("Notes/1", new() { ["n"] = 1 })]);
        var cancelled = new CancellationToken(canceled: true);
        Assert.Equal(CloudStatus.Failed, (await handler.Answer(write, context: new(cancelled))).Status);
        // The status alone could hide a write that took place, so the same handler, which must
        // still work, looks for the document.
        Assert.Equal(CloudStatus.Missing, (await handler.Answer(new Call.Find(Query.One("Notes/1")))).Status);
    }

    [Fact]
    public void The_number_of_queries_of_a_player_is_limited()
    {
        using var eve = new Visitor(new TestCloud());
        // Take gives each query another count, so these are 30 different queries rather than one
        // with 30 listeners.
        var listeners = Enumerable.Range(1, 30)
            .Select(count => eve.Cloud.Listen(new Query(Collections.Players).Take(count), _ => { })).ToList();
        eve.Clocks.Mailbox.Settle();
        Assert.Equal(CallHandler.MaxQueries, listeners.Count(listener => listener.IsLoaded));
    }

    /// <summary>
    /// Reading a chat depends on membership in its team, so a change to the team concerns every
    /// listener to that chat. The store counts its reads, which shows that the team is looked up a
    /// few times and not once per listener.
    /// </summary>
    [Fact]
    public async Task A_changed_team_is_not_read_for_each_listener_and_former_members_get_no_news()
    {
        var store = new MoodyStore();
        using var host = new LocalHost(store) { Rules = new RuleTable(), StaffKey = TestCloud.StaffKey };
        using var staff = new CallHandler(host, _ => { });
        await staff.Answer(new Call.Hello(StaffKey: TestCloud.StaffKey));
        var annsSession = (await staff.Answer(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New()))).Session;
        await ChangeTeam(new() { ["TeamUserIDs"] = "1" });
        var ended = 0;
        using var ann = new CallHandler(host, news =>
        {
            // A listener that loses its right to read gets a last message with this status, so
            // this counts ended listeners.
            if (news.Status == CloudStatus.Refused) ended++;
        });
        await ann.Answer(new Call.Hello(annsSession));
        // Document 1 is Ann's own, which she may read even after leaving the team. So she listens to those from 2 on.
        for (var i = 1; i <= CallHandler.MaxListeners; i++)
            Assert.Equal(CloudStatus.Done, (await ann.Answer(new Call.Listen(i, Query.One($"{Collections.ChatOf("9")}/{i + 1}")))).Status);

        var readsBefore = store.Reads;
        await ChangeTeam(new() { ["Help"] = 1 });
        Assert.InRange(store.Reads - readsBefore, 1, 5);
        Assert.Equal(0, ended);
        await ChangeTeam(new() { ["TeamUserIDs"] = "" });
        Assert.Equal(CallHandler.MaxListeners, ended);

        // With documents in memory, every listener has the news when the call returns.
        Task ChangeTeam(Fields fields) => staff.Answer(new Call.Commit([Write.Merge($"{Collections.Teams}/9", fields)]));
    }

    [Fact]
    public async Task Silent_and_vanished_players_are_disconnected()
    {
        Start(new() { SecondsToAnswer = 1 });
        // Never says hello, so it is cut off once the second to answer is over. If the connections
        // don't fall to 0, the delay below throws at the timeout.
        using var silent = await Connect();
        // This client doesn't read any more, so it answers no heartbeat.
        using var vanished = await Connect(Hello);
        while (server!.Connections > 0) await Task.Delay(50, timeout.Token);
    }

    [Fact]
    public async Task A_listener_that_reads_nothing_is_disconnected()
    {
        // With 600 seconds to answer, the time limit can't strike during the test, so the limit of
        // unsent bytes has to.
        Start(new() { SecondsToAnswer = 600, UnsentBytes = 300_000 });
        using var staff = new Visitor(server!.Host, TestCloud.StaffKey);
        using var stuffed = await Connect(Hello);
        await Ask(stuffed, Encoding.UTF8.GetString(Wire.Pack(new Call.Listen(1, new(Collections.Bundles)))));
        var written = 0;
        // The condition writes another document each time it is checked, as network buffers take
        // in the first ones and the number needed isn't fixed. Each gets a new path, because
        // waiting news about one document would be replaced by the latest.
        staff.WaitUntil(() =>
        {
            staff.Set($"{Collections.Bundles}/{written}", new() { ["x"] = new string('x', 200_000) });
            written++;
            // Only the staff is still connected.
            return server.Connections == 1;
        });
    }

    // The first two cases are frames of a WebSocket: a text after endless pings, and a text in endless empty parts. The third sends web
    // requests.
    [Theory]
    [InlineData("", "\u0089\u0080\0\0\0\0", "\u0081\u0080\0\0\0\0")]
    [InlineData("\u0001\u0080\0\0\0\0", "\0\u0080\0\0\0\0", "\u0080\u0080\0\0\0\0")]
    [InlineData(null, "GET /files/none HTTP/1.1\r\nHost: a\r\n\r\n", "No request\r\n\r\n")]
    public async Task All_incoming_bytes_count_and_an_endless_flood_is_disconnected(string? first, string many, string last)
    {
        Start(new() { CallsPerSecond = 1, CallsAtOnce = 20, SecondsToAnswer = 4 });
        var opening = "";
        if (first is not null)
        {
            // Opens a WebSocket, whose first text is the hello.
            opening = $"GET /{Wire.SocketPath} HTTP/1.1\r\nHost: a\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n"
                + $"Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: {Convert.ToBase64String(new byte[16])}\r\n\r\n"
                + $"\u0081{(char)(0x80 + Hello.Length)}\0\0\0\0{Hello}";
        }
        using var flood = new TcpClient(server!.Address.Host, server.Address.Port);
        // With the limit, reading all of this would take minutes, so the server disconnects after a few seconds.
        // Without the limit, it would finish and disconnect at once.
        var all = string.Concat([opening, first, .. Enumerable.Repeat(many, 300_000 / many.Length), last]);
        _ = flood.GetStream().WriteAsync(Encoding.Latin1.GetBytes(all)).AsTask();
        var end = flood.GetStream().CopyToAsync(Stream.Null, timeout.Token);

        using var ann = new Visitor(server.Host);
        ann.SignIn();
        await Task.WhenAny(end, Task.Delay(TimeSpan.FromSeconds(1), timeout.Token));
        // Still open after a second, so the flood is being held back rather than read through at
        // once.
        Assert.False(end.IsCompleted);
        await Task.WhenAny(end);
        Assert.False(timeout.IsCancellationRequested);
    }

    [Fact]
    public async Task Constant_reconnecting_does_not_use_up_the_limit_of_others_at_the_same_address()
    {
        Start(new() { CallsPerSecond = 1, CallsAtOnce = 20, ConnectionsOfOneAddress = 10 });
        for (var i = 0; i < 5000; i++)
        {
            // With a linger time of 0, closing resets the connection instead of leaving it in
            // TIME_WAIT, so 5000 visits don't use up the local ports.
            using var visit = new TcpClient(server!.Address.Host, server.Address.Port) { LingerState = new(enable: true, seconds: 0) };
        }
        while (!await CanConnect()) timeout.Token.ThrowIfCancellationRequested();

        async Task<bool> CanConnect()
        {
            try
            {
                using var ann = await Connect(Hello);
                return true;
            }
            catch (WebSocketException)
            {
                // The server has yet to notice that the last visits have ended.
                return false;
            }
        }
    }

    [Fact]
    public async Task A_slow_reader_gets_answers_before_news_and_only_the_latest_news()
    {
        Start(new());
        using var staff = new Visitor(server!.Host, TestCloud.StaffKey);
        using var slow = await Connect(Hello);
        await Send(slow, Encoding.UTF8.GetString(Wire.Pack(new Call.Listen(1, Query.One($"{Collections.Bundles}/1")))));
        for (var n = 1; n <= 40; n++)
        {
            staff.Set($"{Collections.Bundles}/1", new() { ["n"] = n, ["x"] = new string('x', 200_000) });
            if (n == 20) await Send(slow, "{\"call\":\"about\",\"number\":7}");
        }
        var heard = new List<Reply>();
        while (heard.LastOrDefault()?.Documents?.FirstOrDefault()?.Int("n") != 40) heard.Add(await Receive(slow));
        // A few early versions are already on their way and can't be taken back. Those waiting
        // behind them are replaced by the latest, so far fewer than 40 arrive.
        Assert.InRange(heard.Count, 3, 10);
        // The reading stopped at version 40, so an answer found here came before the latest news.
        Assert.Contains(heard, reply => reply.Number == 7);
    }

    [Fact]
    public void A_constantly_changing_list_is_reported_at_intervals()
    {
        Start(new());
        using var staff = new Visitor(server!.Host, TestCloud.StaffKey);
        using var bob = new Visitor(server.Host, TestCloud.StaffKey);
        var heard = 0;
        var list = bob.Cloud.Listen(new Query(Collections.Bundles), _ => heard++);
        bob.WaitUntil(() => list.IsLoaded);
        // If the 100 changes take two seconds, for example, at most 15 + 4 * 2 = 23 reports are
        // accepted.
        var began = Stopwatch.GetTimestamp();
        for (var n = 1; n <= 100; n++) staff.Set($"{Collections.Bundles}/1", new() { ["n"] = n });
        bob.WaitUntil(() => list.Documents[0].Int("n") == 100);
        // After the first few, there are at most four reports a second.
        Assert.InRange(heard, 2, 15 + 4 * Stopwatch.GetElapsedTime(began).TotalSeconds);

        // A listener that arrives at this moment has more recent news than the others, and must still get the final state.
        staff.Set($"{Collections.Bundles}/2", []);
        using var cat = new Visitor(server.Host);
        var late = cat.Cloud.Listen(new Query(Collections.Bundles), _ => { });
        cat.WaitUntil(() => late.Documents.Count == 2);
        // Comes right after a report, so it may have to wait for the interval but must not get
        // lost.
        staff.Commit(Write.Delete($"{Collections.Bundles}/2"));
        cat.WaitUntil(() => late.Documents.Count == 1);
    }

    [Fact]
    public async Task An_unfinished_call_ends_the_connection_after_the_time_out()
    {
        // Long enough for the greetings of both, even on a busy machine.
        Start(new() { SecondsToAnswer = 8 });
        using var quiet = await Connect(Hello);
        using var half = await Connect(Hello);
        await SendUnfinished(half, length: 100);
        await Assert.ThrowsAsync<WebSocketException>(async () => await Wire.Receive(half, Wire.MaxReplyBytes, timeout.Token));
        // A connection without a half-sent call must outlast the other.
        Assert.NotNull(await Ask(quiet, "{\"call\":\"about\"}"));
    }

    [Fact]
    public async Task When_too_many_bytes_wait_the_player_with_the_most_is_disconnected_first()
    {
        // 4 << 20 is 4,194,304 bytes. Eight unfinished calls of 500,000 bytes make 4,000,000 and
        // still fit next to Bob's 10,000; the ninth exceeds the limit. All ten belong to one
        // player, whose bytes are added up.
        Start(new() { SecondsToAnswer = 600, WaitingBytes = 4 << 20 });
        using var bob = await Connect(Hello);
        await SendUnfinished(bob, length: 10_000);
        using var stranger = await Connect(Hello);
        var signIn = Encoding.UTF8.GetString(Wire.Pack(new Call.SignIn(Account.Local, Secrets.New(), Secrets.New())));
        var signedIn = await Ask(stranger, signIn);
        var hello = Encoding.UTF8.GetString(Wire.Pack(new Call.Hello(signedIn!.Session)));
        var connections = await Task.WhenAll(Enumerable.Range(0, 10).Select(_ => Connect(hello)));
        var ends = connections.Select(connection => Wire.Receive(connection, Wire.MaxReplyBytes, timeout.Token).AsTask()).ToList();
        foreach (var connection in connections) await SendUnfinished(connection, length: 500_000);
        var firstEnded = await Task.WhenAny(ends);
        await Assert.ThrowsAsync<WebSocketException>(() => firstEnded);
        // The missing bracket completes Bob's call. The spaces before it are valid JSON, and an
        // answer shows that his bytes were kept.
        await bob.SendAsync("}"u8.ToArray(), WebSocketMessageType.Text, endOfMessage: true, timeout.Token);
        Assert.NotNull(await Wire.Receive(bob, Wire.MaxReplyBytes, timeout.Token));
        foreach (var connection in connections) connection.Abort();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100_000)]
    public async Task Only_the_player_whose_listeners_take_too_much_memory_is_disconnected(int documentSize)
    {
        // The memory of listeners counts towards the limit of waiting bytes. Eve reads her replies
        // as they come, so unsent ones aren't what ends her connection.
        Start(new() { SecondsToAnswer = 600, WaitingBytes = 400_000 });
        using var staff = new Visitor(server!.Host, TestCloud.StaffKey);
        using var bob = await Connect(Hello);
        using var eve = await Connect(Hello);
        await Assert.ThrowsAsync<WebSocketException>(async () =>
        {
            for (var i = 1; i <= CallHandler.MaxListeners; i++)
            {
                var path = $"{Collections.Players}/{i}";
                await Send(eve, Encoding.UTF8.GetString(Wire.Pack(new Call.Listen(i, Query.One(path)))));
                // One reply says that the document is missing, and another that the answer is complete.
                await Wire.Receive(eve, Wire.MaxReplyBytes, timeout.Token);
                await Wire.Receive(eve, Wire.MaxReplyBytes, timeout.Token);
                // Listeners to missing documents take memory too.
                if (documentSize == 0) continue;
                // Each document adds 100,000 letters to what Eve listens to, so about four reach
                // the limit.
                staff.Set(path, new() { ["Notes"] = new string('x', documentSize) });
                await Wire.Receive(eve, Wire.MaxReplyBytes, timeout.Token);
            }
        });
        Assert.NotNull(await Ask(bob, "{\"call\":\"about\"}"));
    }

    [Fact]
    public async Task The_server_publishes_its_files_and_its_health_and_nothing_else()
    {
        Start(new());
        Directory.CreateDirectory(server!.Folder.PathOf("files/LevelData/A"));
        File.WriteAllText(server.Folder.PathOf("files/LevelData/A/Level7.json"), "{}");
        File.WriteAllText(server.Folder.PathOf("server.json"), "the staff key");
        using var ann = new Visitor(server.Host);
        Assert.Equal("{}"u8.ToArray(), ann.Await(ann.Cloud.Fetch("LevelData/A/Level7.json")).Value);
        Assert.Equal(CloudStatus.Missing, ann.Await(ann.Cloud.Fetch("LevelData/A/Level8.json")).Status);
        Assert.Equal(CloudStatus.Refused, ann.Await(ann.Cloud.Fetch("../server.json")).Status);

        using var web = new HttpClient();
        Assert.Equal("ok\n", await web.GetStringAsync(new Uri(server.Address, "health")));
        string[] unpublished = ["files/../server.json", "files/%2e%2e/server.json", "files/..%2fserver.json", "files/", "server.json"];
        foreach (var path in unpublished)
        {
            // Without this option, Uri would shorten files/../server.json to server.json before
            // sending, and the server would never see the dots.
            var asIs = new Uri($"{server.Address}{path}", new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
            Assert.Equal(HttpStatusCode.NotFound, (await web.GetAsync(asIs)).StatusCode);
        }
    }

    private void Start(Limits limits) => server = new(new() { Limits = limits }, new MemoryStore());

    /// <summary>
    /// Throws a WebSocketException if the server turns the handshake down. The reply to the
    /// greeting is read here but not checked, so the next one belongs to the test's own call. The
    /// caller has to dispose of the socket.
    /// </summary>
    private async Task<WebSocket> Connect(string? greeting = null, string? forwardedFor = null)
    {
        var socket = new ClientWebSocket();
        if (forwardedFor is not null) socket.Options.SetRequestHeader("X-Forwarded-For", forwardedFor);
        await socket.ConnectAsync(new($"ws://{server!.Address.Authority}/{Wire.SocketPath}"), timeout.Token);
        if (greeting is not null) await Ask(socket, greeting);
        return socket;
    }

    private Task Send(WebSocket socket, string text) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, timeout.Token);

    private async Task<Reply> Receive(WebSocket socket) =>
        Wire.ReadReply((await Wire.Receive(socket, Wire.MaxReplyBytes, timeout.Token))!)!;

    /// <summary>Sends a call except for its last letter.</summary>
    private Task SendUnfinished(WebSocket socket, int length) => socket.SendAsync(
        Encoding.UTF8.GetBytes("{\"call\":\"about\"".PadRight(length)), WebSocketMessageType.Text, endOfMessage: false, timeout.Token);

    /// <summary>Returns null when the server disconnects.</summary>
    private async Task<Reply?> Ask(WebSocket socket, string text)
    {
        // A connection can end in two ways: with a close, for which Wire.Receive returns null, or
        // with a break, which throws. Running out of time isn't caught, so a hanging server
        // doesn't pass for a disconnect.
        try
        {
            await Send(socket, text);
            return await Wire.Receive(socket, Wire.MaxReplyBytes, timeout.Token) is { } message ? Wire.ReadReply(message) : null;
        }
        catch (WebSocketException)
        {
            return null;
        }
    }
}
