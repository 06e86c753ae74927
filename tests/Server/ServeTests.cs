using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Server;

namespace Dornapel.Tests.Server;

/// <summary>The server's program, and the game's options for it.</summary>
public sealed class ServeTests : IDisposable
{
    private readonly TempFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void A_second_server_cannot_use_the_port_and_the_first_ends_cleanly_with_players_connected()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "needs signals");
        using var server = Start("Server", "--listen", "127.0.0.1:0");
        try
        {
            var address = AddressIn(server.StandardOutput.ReadLine());
            // This server has no staff key, and an empty one gives no rights either.
            using var ann = new Visitor(new RemoteHost([address], Log.Silent), staffKey: "");
            ann.WaitUntil(() => ann.Await(ann.Cloud.SignIn()).IsThere);
            Assert.Equal(CloudStatus.Refused, ann.Try(Write.Set("Notes/1", [])));

            using var other = Start("Server", "--listen", address.Authority);
            Assert.StartsWith(
                $"The server can't start with --listen {address.Authority}: Another program", other.StandardError.ReadToEnd());

            Process.Start("sh", ["-c", $"kill {server.Id}"]).Dispose();
            Assert.True(server.WaitForExit(Patience.Limit));
            Assert.Equal((0, ""), (server.ExitCode, server.StandardError.ReadToEnd()));
        }
        finally
        {
            server.Kill();
        }
    }

    [Theory]
    [InlineData("--listen", "192.0.2.7:7373", "--listen 192.0.2.7:7373: This computer doesn't have this address.")]
    [InlineData("--listen", "example.org:7373", "--listen example.org:7373: This is not an IP address and a port")]
    [InlineData("--database", "postgres://ann:secret@db.invalid/x?sslmode=verify-full",
        "--database Host=db.invalid;Database=x;Username=ann;SSL Mode=VerifyFull: ")]
    [InlineData("--database", "Host=/nowhere;Password=secret;SSL Password=secret",
        "--database Host=/nowhere: Failed to connect to /nowhere/")]
    public void A_host_learns_which_setting_is_wrong_but_no_password_is_shown(string option, string value, string complaint)
    {
        using var server = Start("Server", option, value);
        var said = server.StandardError.ReadToEnd();
        Assert.StartsWith($"The server can't start with {complaint}", said);
        Assert.DoesNotContain("secret", said);
    }

    [Fact]
    public async Task However_many_connections_are_open_the_server_answers_the_next()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs ulimit and several loopback addresses");
        // Silent connections stay open for the whole test.
        File.WriteAllText(data.PathOf("server.json"), """{ "limits": { "secondsToAnswer": 3600 } }""");
        using var server = Process.Start(new ProcessStartInfo(
            "sh", ["-c", "ulimit -n 500; exec dotnet \"$@\"", "sh", .. WordsOf("Server", "--listen", "127.0.0.1:0")])
        {
            RedirectStandardOutput = true,
        })!;
        var crowd = new List<TcpClient>();
        try
        {
            var address = AddressIn(await server.StandardOutput.ReadLineAsync());
            // With 500 files, the server has room for at most 200 connections.
            for (var n = 0; n < 400; n++)
            {
                // From several addresses, because the server limits the connections of each.
                crowd.Add(new(new IPEndPoint(IPAddress.Parse($"127.0.1.{n % 4 + 1}"), 0)));
                _ = crowd[n].ConnectAsync(IPAddress.Loopback, address.Port);
            }
            using var web = new HttpClient { Timeout = Patience.Limit };
            Assert.Equal("ok\n", await web.GetStringAsync(new Uri(address, "health")));
        }
        finally
        {
            crowd.ForEach(client => client.Dispose());
            server.Kill();
        }
    }

    [Fact]
    public void A_server_with_providers_does_not_start_before_it_knows_its_own_address()
    {
        const string Providers = """ "providers": [{ "platform": "GOOGLE", "issuer": "https://accounts.google.com", "clientId": "x" }] """;
        Assert.Contains("\"addresses\"", Assert.Throws<FormatException>(() => Read($"{{ {Providers} }}")).Message);
        Assert.Throws<FormatException>(() => Read($$"""{ "addresses": ["play.example.org"], {{Providers}} }"""));
        Assert.Single(Read($$"""{ "addresses": ["https://play.example.org"], {{Providers}} }""").Addresses);

        ServerSettings Read(string settings)
        {
            File.WriteAllText(data.PathOf("server.json"), settings);
            return ServerSettings.Read(data.Path);
        }
    }

    [Fact]
    public void A_tool_without_the_servers_key_reports_that_instead_of_an_empty_list()
    {
        using var server = new TestServer(store: new MemoryStore());
        string said;
        // On a busy machine, the tool may give up before it is connected.
        do
        {
            using var tool = Start("Desktop", "cloud", "messages", "17", "--server", $"{server.Address}");
            said = tool.StandardError.ReadToEnd();
            tool.WaitForExit();
            Assert.Equal(1, tool.ExitCode);
        }
        while (said.StartsWith("The documents can't be reached."));
        Assert.Contains("DORNAPEL_STAFF_KEY", said);
    }

    [Fact]
    public void The_game_remembers_a_server_that_does_not_answer_and_needs_none_of_the_servers_libraries()
    {
        using var game = Start("Desktop", "drive", "look", "--server", "localhost:1");
        var said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal((0, ""), (game.ExitCode, said));
        Assert.Equal("http://localhost:1/", File.ReadAllText(data.PathOf("server.txt")));
        foreach (var list in (string[])["deps.json", "runtimeconfig.json"])
            Assert.DoesNotMatch("AspNetCore|Npgsql|Dornapel.Server",
                File.ReadAllText(Path.Combine(AppContext.BaseDirectory, $"Dornapel.Desktop.{list}")));
    }

    [Theory]
    [InlineData("localhost:7373", false, "http://localhost:7373/")]
    [InlineData("example.org, example.org:8443/game", false, "https://example.org/ https://example.org:8443/game/")]
    [InlineData("example.org:7373", true, "http://example.org:7373/")]
    [InlineData("http://example.org", false, null)]
    [InlineData("ftp://localhost", true, null)]
    [InlineData("", true, null)]
    public void Plain_http_is_allowed_only_to_this_device_unless_the_player_permits_it(string typed, bool mayBePlain, string? understood)
    {
        if (understood is null) Assert.Throws<FormatException>(() => RemoteHost.Parse(typed, mayBePlain));
        else Assert.Equal(understood, string.Join(' ', RemoteHost.Parse(typed, mayBePlain)));
    }

    [Theory]
    [InlineData("postgres://ann:x@db/cakes", "Host=db;Database=cakes;Username=ann;Password=x")]
    [InlineData("postgresql://a%40b:p%3A%2F%40+%25s@[::1]:5433/cakes?sslmode=verify-full&connect_timeout=5",
        "Host=::1;Port=5433;Database=cakes;Username=a@b;Password=p:/@+%s;SSL Mode=VerifyFull;Timeout=5")]
    [InlineData("postgres:///cakes?host=/run/postgresql", "Host=/run/postgresql;Database=cakes")]
    [InlineData("postgres://db/cakes?target_session_attrs=read-write", "Host=db;Database=cakes")]
    [InlineData("Host=db,spare;Target Session Attributes=primary", "Host=db,spare;Target Session Attributes=primary")]
    [InlineData("Host=db;Password=secret", "Host=db;Password=secret")]
    [InlineData("postgres://ann:12/secret@db/cakes", null)]
    [InlineData("postgres://ann:secret@x@db/cakes", null)]
    [InlineData("postgres://ann:1?secret=1@db/cakes", null)]
    [InlineData("mysql://ann:secret@db/cakes", null)]
    [InlineData("Host=db;Password=x;secret=1", null)]
    [InlineData("secret", null)]
    public void Both_forms_of_a_database_address_are_understood_and_errors_never_show_the_password(string address, string? understood)
    {
        if (understood is not null) Assert.Equal(understood, $"{PostgresAddress.Parse(address)}");
        else Assert.DoesNotContain("secret", Assert.Throws<FormatException>(() => PostgresAddress.Parse(address)).Message);
    }

    /// <summary>The server's first line is "Listening on" and its address.</summary>
    private static Uri AddressIn(string? greeting) => new(greeting!.Split(' ')[2]);

    private Process Start(string program, params string[] words) => Process.Start(new ProcessStartInfo("dotnet", WordsOf(program, words))
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
    })!;

    private string[] WordsOf(string program, params string[] words) =>
        [Path.Combine(AppContext.BaseDirectory, $"Dornapel.{program}.dll"), .. words, "--data", data.Path];
}
