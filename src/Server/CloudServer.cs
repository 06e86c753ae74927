using System.Net;
using Dornapel.Platform.Logging;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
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

    private static readonly TimeSpan TimeBetweenSweeps = TimeSpan.FromMinutes(1);

    private readonly WebApplication web;
    private readonly Keeper keeper;
    private readonly Doorman doorman;
    private readonly Limits limits;
    private readonly ForwardedHeadersOptions? proxies;
    private Task? looking;
    private int games;

    private CloudServer(ServerSettings settings, string files, IDocumentStore store, Log log, Func<DateTime> now)
    {
        limits = settings.Limits;
        doorman = new(limits);
        keeper = new(store, log)
        {
            Rules = new RuleTable(),
            Tokens = new TokenCheck(settings.Providers, settings.Addresses, log),
            StaffKey = settings.StaffKey,
            Now = now,
        };

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(EndPointOf(settings.Listen), door => door.Use(next => connection => LetIn(connection, next)));
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxConcurrentConnections = doorman.MostConnections;
            kestrel.Limits.MaxRequestBodySize = 0;
            kestrel.Limits.RequestHeadersTimeout = kestrel.Limits.KeepAliveTimeout = TimeSpan.FromSeconds(limits.SecondsToAnswer);
        });
        builder.WebHost.UseSockets(sockets => sockets.MaxReadBufferSize = 64 << 10);
        builder.Services.AddRoutingCore().Configure<HostOptions>(host => host.ShutdownTimeout = TimeSpan.FromSeconds(5));
        web = builder.Build();
        if (settings.Proxies.Count > 0) web.UseForwardedHeaders(proxies = Believing(settings.Proxies));
        web.UseWebSockets();
        web.UseStaticFiles(new StaticFileOptions
        {
            FileProvider = new PhysicalFileProvider(files),
            RequestPath = "/files",
            ServeUnknownFileTypes = true,
        });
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
            _ = server.KeepSweeping();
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
        if (IsProxy(address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address))
        {
            await next(connection);
            return;
        }
        using var pass = doorman.Admit(address);
        if (pass is null)
        {
            connection.Abort();
            return;
        }
        connection.Features.Set(pass);
        await next(connection);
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
        var known = http.Features.Get<Doorman.Pass>();
        using var fromProxy = known is null ? doorman.Admit(http.Connection.RemoteIpAddress!) : null;
        if ((known ?? fromProxy) is not { } pass)
        {
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        var patience = TimeSpan.FromSeconds(limits.SecondsToAnswer);
        using var socket = await http.WebSockets.AcceptWebSocketAsync(
            new WebSocketAcceptContext { KeepAliveInterval = patience, KeepAliveTimeout = patience });
        Interlocked.Increment(ref games);
        await new Connection(socket, keeper, limits, pass).Serve(http.RequestAborted, web.Lifetime.ApplicationStopping);
        Interlocked.Decrement(ref games);
        http.Abort();
    }

    private async Task KeepSweeping()
    {
        using var timer = new PeriodicTimer(TimeBetweenSweeps);
        using var stopping = web.Lifetime.ApplicationStopping.Register(timer.Dispose);
        while (await timer.WaitForNextTickAsync())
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
}
