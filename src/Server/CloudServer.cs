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
/// A <see cref="LocalHost"/> with the <see cref="RuleTable"/> behind a web server, which also serves the files of a folder.
/// </summary>
public sealed class CloudServer : IAsyncDisposable
{
    public Uri Address => new(web.Urls.First());

    /// <summary>The number of games that are connected now.</summary>
    public int Connections => connections;

    private const int RequestCostInReads = 5;

    // The system's default is megabytes. Each file that is being sent counts as one full buffer.
    private const int SendBufferBytes = 64 << 10;

    private readonly WebApplication web;
    private readonly LocalHost host;
    private readonly WriteReservations reservations;
    private readonly ConnectionLimiter limiter;
    private readonly TimeSpan timeout;
    private readonly ForwardedHeadersOptions? proxies;
    private Task? healthCheck;
    private int connections;

    private CloudServer(ServerSettings settings, string files, IDocumentStore store, Log log, Func<DateTime> now)
    {
        timeout = TimeSpan.FromSeconds(settings.Limits.SecondsToAnswer);
        limiter = new(settings.Limits);
        host = new(store, log)
        {
            Rules = new RuleTable(),
            Tokens = new TokenCheck(settings.Providers, settings.Addresses, log),
            StaffKey = settings.StaffKey,
            Now = now,
            IsPaced = true,
        };
        reservations = new(host.Store);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(EndPointOf(settings.Listen), endpoint => endpoint.Use(next => async connection =>
            {
                try
                {
                    await LimitConnection(connection, next);
                }
                finally
                {
                    // The ThrottledListenerFactory has counted this socket.
                    limiter.CountSocket(change: -1);
                }
            }));
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = 0;
            kestrel.Limits.MaxRequestHeadersTotalSize = 8 << 10;
            kestrel.Limits.MaxRequestLineSize = 2 << 10;
            kestrel.Limits.RequestHeadersTimeout = timeout;
            kestrel.Limits.KeepAliveTimeout = timeout;
        });
        builder.WebHost.UseSockets(sockets =>
        {
            sockets.MaxReadBufferSize = 16 << 10;
            sockets.MaxWriteBufferSize = 16 << 10;
            sockets.Backlog = 4096;
        });
        builder.Services.AddSingleton<SocketTransportFactory>().AddSingleton(limiter)
            .AddSingleton<IConnectionListenerFactory, ThrottledListenerFactory>();
        builder.Services.AddRoutingCore().Configure<HostOptions>(options => options.ShutdownTimeout = TimeSpan.FromSeconds(5));

        web = builder.Build();
        if (settings.Proxies.Count > 0)
        {
            proxies = OptionsTrusting(settings.Proxies);
            web.UseForwardedHeaders(proxies);
        }
        web.UseWebSockets();
        web.Use(Receive);
        web.MapGet($"{FileEndpoint.Route}/{{**name}}", new FileEndpoint(files).Send);
        web.MapGet("/health", Health);
        web.Map($"/{Wire.SocketPath}", Connect);
    }

    /// <param name="folder">Has "files", and the documents unless they are in PostgreSQL.</param>
    /// <param name="store">Replaces the store that the settings name.</param>
    /// <param name="now">Replaces the system's clock. Called on any thread.</param>
    /// <exception cref="SettingException">Names the setting with which the server can't start.</exception>
    public static async Task<CloudServer> Start(
        ServerSettings settings, string folder, Log log, IDocumentStore? store = null, Func<DateTime>? now = null)
    {
        now ??= () => TimeProvider.System.GetUtcNow().UtcDateTime;
        var database = store is null && settings.Database is not null ? PostgresAddress.Parse(settings.Database) : null;
        var setting = "data";
        var value = folder;
        try
        {
            Directory.CreateDirectory(folder);
            RestrictAccess(folder, log);
            var files = Directory.CreateDirectory(Path.Combine(folder, "files")).FullName;
            if (database is not null)
            {
                setting = "database";
                value = PostgresAddress.WithoutPassword(database);
            }
            store ??= database is not null
                ? await PostgresStore.Open(database, RuleTable.Indexes)
                : new SqliteStore(Path.Combine(folder, "documents.db"), log, RuleTable.Indexes) { ReplacesDamagedFile = false };
            await store.Sweep(now());

            setting = "listen";
            value = settings.Listen;
            var server = new CloudServer(settings, files, store, log, now);
            await server.web.StartAsync();
            _ = server.host.Prepare();
            _ = server.Repeat(server.Sweep, TimeSpan.FromMinutes(1));
            _ = server.Repeat(server.CloseLateConnections, TimeSpan.FromSeconds(1));
            return server;
        }
        catch (Exception e)
        {
            store?.Dispose();
            throw new SettingException(setting, value, e);
        }
    }

    /// <summary>Waits until the system asks the program to end.</summary>
    public Task WaitForEnd() => web.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        await web.StopAsync();
        await web.DisposeAsync();
        host.Dispose();
    }

    /// <summary>Hides keys, saves and e-mail addresses from the other users of this system.</summary>
    private static void RestrictAccess(string folder, Log log)
    {
        if (OperatingSystem.IsWindows()) return;
        try
        {
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (UnauthorizedAccessException)
        {
            log.Warn($"{folder} belongs to another user, who must make sure that only the server can read it.");
        }
    }

    private static IPEndPoint EndPointOf(string address)
    {
        var text = address.Replace("http://", "").Replace("localhost", "127.0.0.1").TrimEnd('/');
        // A text without a port would be parsed as well.
        if (!IPEndPoint.TryParse(text, out var endPoint) || !text.Contains($":{endPoint.Port}"))
        {
            throw new FormatException("This is not an IP address and a port, such as 0.0.0.0:7373.");
        }
        return endPoint;
    }

    private static ForwardedHeadersOptions OptionsTrusting(IEnumerable<string> proxies)
    {
        // A request may pass through any number of proxies. The player's address is the last one in the header that isn't a proxy's.
        var options = new ForwardedHeadersOptions { ForwardedHeaders = ForwardedHeaders.XForwardedFor, ForwardLimit = null };
        foreach (var proxy in proxies) options.KnownIPNetworks.Add(ServerSettings.NetworkOf(proxy)!.Value);
        return options;
    }

    /// <summary>
    /// Counts a connection before anything is read from it. The connections of a proxy are counted later, for each player.
    /// </summary>
    private async Task LimitConnection(ConnectionContext connection, ConnectionDelegate next)
    {
        var address = ((IPEndPoint)connection.RemoteEndPoint!).Address;
        var isProxy = IsProxy(address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address);
        using var accepted = isProxy ? null : limiter.Accept(address, connection.Abort);
        if (accepted is null && !isProxy)
        {
            connection.Abort();
            return;
        }
        connection.Features.GetRequiredFeature<IConnectionSocketFeature>().Socket.SendBufferSize = SendBufferBytes;
        var reader = new ThrottledReader(connection, timeout) { Payer = accepted };
        connection.Features.Set(reader);
        connection.Transport = reader;
        await next(connection);
    }

    /// <summary>Charges each request to its sender. Behind a proxy, the sender's address is not known before this.</summary>
    private async Task Receive(HttpContext http, RequestDelegate next)
    {
        var reader = http.Features.GetRequiredFeature<ThrottledReader>();
        using var accepted = reader.Payer is null ? limiter.Accept(http.Connection.RemoteIpAddress!, http.Abort) : null;
        if ((reader.Payer ?? accepted) is not { } payer)
        {
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        // Every request but a game's connection may open a file.
        var openFiles = http.WebSockets.IsWebSocketRequest ? 0 : 1;
        var bytes = openFiles * SendBufferBytes;
        reader.Payer = payer;
        limiter.CountFile(openFiles);
        payer.AddWaitingBytes(bytes);
        try
        {
            var wait = payer.PayReads(RequestCostInReads);
            if (wait > TimeSpan.Zero) await Task.Delay(wait, http.RequestAborted);
            await next(http);
        }
        finally
        {
            limiter.CountFile(-openFiles);
            payer.AddWaitingBytes(-bytes);
            if (accepted is not null) reader.Payer = null;
        }
    }

    private bool IsProxy(IPAddress address) => proxies is not null
        && (proxies.KnownProxies.Contains(address) || proxies.KnownIPNetworks.Any(network => network.Contains(address)));

    private async Task Health(HttpContext http)
    {
        // However many requests there are, only one of them reads from the store at a time.
        var check = healthCheck;
        if (check is not { IsCompleted: false })
        {
            check = host.Store.Read(["_health/any"]);
            healthCheck = check;
        }
        var reading = check.WaitAsync(TimeSpan.FromSeconds(3));
        await reading.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        http.Response.StatusCode = reading.IsCompletedSuccessfully ? StatusCodes.Status200OK : StatusCodes.Status503ServiceUnavailable;
        await http.Response.WriteAsync(reading.IsCompletedSuccessfully ? "ok\n" : "The documents are out of reach.\n");
    }

    private async Task Connect(HttpContext http)
    {
        // A game sends no origin. A page in somebody's browser does, and must not reach a server on their computer.
        if (!http.WebSockets.IsWebSocketRequest || http.Request.Headers.Origin.Count > 0)
        {
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var socket = await http.WebSockets.AcceptWebSocketAsync(
            new WebSocketAcceptContext { KeepAliveInterval = timeout, KeepAliveTimeout = timeout });
        Interlocked.Increment(ref connections);
        var accepted = http.Features.GetRequiredFeature<ThrottledReader>().Payer!;
        await new Connection(socket, host, reservations, accepted).Serve(http.RequestAborted, web.Lifetime.ApplicationStopping);
        Interlocked.Decrement(ref connections);
        http.Abort();
    }

    private async Task Repeat(Func<Task> work, TimeSpan between)
    {
        using var timer = new PeriodicTimer(between);
        using var stopping = web.Lifetime.ApplicationStopping.Register(timer.Dispose);
        while (await timer.WaitForNextTickAsync()) await work();
    }

    private Task CloseLateConnections()
    {
        limiter.CloseLateConnections();
        return Task.CompletedTask;
    }

    private async Task Sweep()
    {
        limiter.Sweep();
        try
        {
            await host.Store.Sweep(host.Now());
        }
        catch (Exception)
        {
            // The log already says that the store has failed. The next sweep deletes what has expired.
        }
    }
}
