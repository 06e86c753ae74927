using System.Net;
using Dornapel.Platform.Logging;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Connections.Features;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Dornapel.Server;

/// <summary>
/// A <see cref="Keeper"/> with the <see cref="RuleTable"/> behind a web server, which also hands out the files of a folder.
/// </summary>
public sealed class CloudServer : IAsyncDisposable
{
    public Uri Address => new(web.Urls.First());

    /// <summary>The games that are connected now.</summary>
    public int Connections => games;

    private const int ReadingsOfOneRequest = 5;

    // For a file on its way. The system, too, keeps no more of what nobody has read yet: left to itself, it takes megabytes.
    private const int BytesOfOneRequest = 64 << 10;

    private readonly WebApplication web;
    private readonly Keeper keeper;
    private readonly Turns turns;
    private readonly Doorman doorman;
    private readonly TimeSpan patience;
    private readonly ForwardedHeadersOptions? proxies;
    private Task? looking;
    private int games;

    private CloudServer(ServerSettings settings, string files, IDocumentStore store, Log log, Func<DateTime> now)
    {
        patience = TimeSpan.FromSeconds(settings.Limits.SecondsToAnswer);
        doorman = new(settings.Limits);
        keeper = new(store, log)
        {
            Rules = new RuleTable(),
            Tokens = new TokenCheck(settings.Providers, settings.Addresses, log),
            StaffKey = settings.StaffKey,
            Now = now,
            IsPaced = true,
        };
        turns = new(keeper.Store);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(EndPointOf(settings.Listen), door => door.Use(next => async connection =>
            {
                try
                {
                    await LetIn(connection, next);
                }
                finally
                {
                    doorman.CountSocket(-1);
                }
            }));
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = 0;
            kestrel.Limits.MaxRequestHeadersTotalSize = 8 << 10;
            kestrel.Limits.MaxRequestLineSize = 2 << 10;
            kestrel.Limits.RequestHeadersTimeout = kestrel.Limits.KeepAliveTimeout = patience;
        });
        builder.WebHost.UseSockets(sockets =>
        {
            sockets.MaxReadBufferSize = sockets.MaxWriteBufferSize = 16 << 10;
            sockets.Backlog = 4096;
        });
        builder.Services.AddSingleton<SocketTransportFactory>().AddSingleton(doorman)
            .AddSingleton<IConnectionListenerFactory, Porch>();
        builder.Services.AddRoutingCore().Configure<HostOptions>(host => host.ShutdownTimeout = TimeSpan.FromSeconds(5));
        web = builder.Build();
        if (settings.Proxies.Count > 0) web.UseForwardedHeaders(proxies = Believing(settings.Proxies));
        web.UseWebSockets();
        web.Use(Receive);
        web.MapGet($"{Handout.Door}/{{**name}}", new Handout(files).Send);
        web.MapGet("/health", Health);
        web.Map($"/{Wire.Door}", Link);
    }

    /// <param name="folder">Holds "files", and the documents unless they are in PostgreSQL.</param>
    /// <param name="store">In the place of the one that the settings name.</param>
    /// <param name="now">In the place of the machine's clock. It is asked on any thread.</param>
    public static async Task<CloudServer> Start(
        ServerSettings settings, string folder, Log log, IDocumentStore? store = null, Func<DateTime>? now = null)
    {
        Directory.CreateDirectory(folder);
        Close(folder, log);
        var files = Directory.CreateDirectory(Path.Combine(folder, "files")).FullName;
        store ??= settings.Database is { } connection
            ? await PostgresStore.Open(connection, RuleTable.Indexes)
            : new SqliteStore(Path.Combine(folder, "documents.db"), log, RuleTable.Indexes) { BeginsAnew = false };
        try
        {
            var server = new CloudServer(settings, files, store, log, now ?? (() => TimeProvider.System.GetUtcNow().UtcDateTime));
            await store.Sweep(server.keeper.Now());
            _ = server.keeper.Prepare();
            await server.web.StartAsync();
            _ = server.Keep(server.Sweep, TimeSpan.FromMinutes(1));
            _ = server.Keep(server.EndLate, TimeSpan.FromSeconds(1));
            return server;
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    /// <summary>Until the system asks the program to end.</summary>
    public Task WaitForEnd() => web.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        await web.StopAsync();
        await web.DisposeAsync();
        keeper.Dispose();
    }

    /// <summary>Keys, saves and e-mail addresses are nothing for the machine's other users, whoever has made the folder.</summary>
    private static void Close(string folder, Log log)
    {
        if (OperatingSystem.IsWindows()) return;
        try
        {
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (UnauthorizedAccessException)
        {
            log.Warn($"{folder} belongs to another user, who must see to it that only the server can read it.");
        }
    }

    private static IPEndPoint EndPointOf(string address)
    {
        var text = address.Replace("http://", "").Replace("localhost", "127.0.0.1").TrimEnd('/');
        if (!IPEndPoint.TryParse(text, out var endPoint) || !text.Contains($":{endPoint.Port}"))
        {
            throw new FormatException($"\"{address}\" is not an address and a port, such as 0.0.0.0:7373.");
        }
        return endPoint;
    }

    private static ForwardedHeadersOptions Believing(IEnumerable<string> proxies)
    {
        // However many proxies stand one behind the other, the first address that is none of them is the player's.
        var options = new ForwardedHeadersOptions { ForwardedHeaders = ForwardedHeaders.XForwardedFor, ForwardLimit = null };
        foreach (var proxy in proxies) options.KnownIPNetworks.Add(ServerSettings.NetworkOf(proxy)!.Value);
        return options;
    }

    /// <summary>Counts a connection before anything is read from it. Those of a proxy are counted by whom they are for.</summary>
    private async Task LetIn(ConnectionContext connection, ConnectionDelegate next)
    {
        var address = ((IPEndPoint)connection.RemoteEndPoint!).Address;
        var isProxy = IsProxy(address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address);
        using var pass = isProxy ? null : doorman.Admit(address, connection.Abort);
        if (pass is null && !isProxy)
        {
            connection.Abort();
            return;
        }
        connection.Features.GetRequiredFeature<IConnectionSocketFeature>().Socket.SendBufferSize = BytesOfOneRequest;
        var toll = new Toll(connection, patience) { Payer = pass };
        connection.Features.Set(toll);
        connection.Transport = toll;
        await next(connection);
    }

    /// <summary>Whoever asks for something pays for it. Behind a proxy it is known only now who that is.</summary>
    private async Task Receive(HttpContext http, RequestDelegate next)
    {
        var toll = http.Features.GetRequiredFeature<Toll>();
        using var pass = toll.Payer is null ? doorman.Admit(http.Connection.RemoteIpAddress!, http.Abort) : null;
        if ((toll.Payer ?? pass) is not { } payer)
        {
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        var files = http.WebSockets.IsWebSocketRequest ? 0 : 1;
        var room = files * BytesOfOneRequest;
        toll.Payer = payer;
        doorman.CountFile(files);
        payer.Hold(room);
        try
        {
            if (payer.PayReadings(ReadingsOfOneRequest) is var wait && wait > TimeSpan.Zero) await Task.Delay(wait, http.RequestAborted);
            await next(http);
        }
        finally
        {
            doorman.CountFile(-files);
            payer.Hold(-room);
            if (pass is not null) toll.Payer = null;
        }
    }

    private bool IsProxy(IPAddress address) => proxies is not null
        && (proxies.KnownProxies.Contains(address) || proxies.KnownIPNetworks.Any(network => network.Contains(address)));

    private async Task Health(HttpContext http)
    {
        // However many ask, the documents are looked for once.
        Task reading = looking = looking is { IsCompleted: false } under ? under : keeper.Store.Read(["_health/any"]);
        reading = reading.WaitAsync(TimeSpan.FromSeconds(3));
        await reading.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        http.Response.StatusCode = reading.IsCompletedSuccessfully ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
        await http.Response.WriteAsync(reading.IsCompletedSuccessfully ? "ok\n" : "The documents are out of reach.\n");
    }

    private async Task Link(HttpContext http)
    {
        // A game sends no origin. A page in somebody's browser does, and has no business at a server on his machine.
        if (!http.WebSockets.IsWebSocketRequest || http.Request.Headers.Origin.Count > 0)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var socket = await http.WebSockets.AcceptWebSocketAsync(
            new WebSocketAcceptContext { KeepAliveInterval = patience, KeepAliveTimeout = patience });
        Interlocked.Increment(ref games);
        var pass = http.Features.GetRequiredFeature<Toll>().Payer!;
        await new Connection(socket, keeper, turns, pass).Serve(http.RequestAborted, web.Lifetime.ApplicationStopping);
        Interlocked.Decrement(ref games);
        http.Abort();
    }

    private async Task Keep(Func<Task> doing, TimeSpan between)
    {
        using var timer = new PeriodicTimer(between);
        using var stopping = web.Lifetime.ApplicationStopping.Register(timer.Dispose);
        while (await timer.WaitForNextTickAsync()) await doing();
    }

    private Task EndLate()
    {
        doorman.EndLate();
        return Task.CompletedTask;
    }

    private async Task Sweep()
    {
        doorman.Sweep();
        try
        {
            await keeper.Store.Sweep(keeper.Now());
        }
        catch (Exception)
        {
            // The log knows that the store is away. What is old waits for the next sweep.
        }
    }
}
