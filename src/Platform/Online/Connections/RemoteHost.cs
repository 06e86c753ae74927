using System.Net;
using System.Security.Authentication;
using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>A server, or several over the same documents. The game uses whichever answers.</summary>
public sealed class RemoteHost(IReadOnlyList<Uri> addresses, Log log) : ICloudHost
{
    public string Name => NameOf(addresses[0]);

    public string FormerName => addresses[0].IsLoopback ? $"localhost:{addresses[0].Port}" : addresses[0].IdnHost;

    public bool IsRemote => true;

    public bool IsUntrusted { get; internal set; }

    public string? AddressWithoutHttps { get; internal set; }

    /// <summary>The time-out of a call.</summary>
    public TimeSpan Timeout { get; init; } = TimeSpan.FromSeconds(10);

    /// <summary>The delay between two attempts to connect grows up to this.</summary>
    public TimeSpan MaxReconnectDelay { get; init; } = TimeSpan.FromSeconds(8);

    internal IReadOnlyList<Uri> Addresses => addresses;

    internal Log Log => log;

    private const int MaxFileBytes = 128 << 20;

    private HttpClient Web => field ??= new(new SocketsHttpHandler { ConnectTimeout = Timeout / 2 })
    {
        MaxResponseContentBufferSize = MaxFileBytes,
        Timeout = TimeSpan.FromMinutes(2),
    };

    /// <summary>Returns the same name however the address is written.</summary>
    public static string NameOf(Uri address) =>
        $"{address.Scheme}://{(address.IsLoopback ? "localhost" : address.IdnHost)}:{address.Port}";

    /// <summary>
    /// Reads addresses separated by commas. An address without a scheme gets http if it is on this device or the player allows http, and
    /// otherwise https.
    /// </summary>
    /// <param name="mayBePlain">Whether the player has allowed http, although anybody between the device and the server can read
    /// it.</param>
    /// <exception cref="FormatException">Says what is wrong, in words for the player.</exception>
    public static IReadOnlyList<Uri> Parse(string text, bool mayBePlain) =>
        [.. text.Split(',', StringSplitOptions.TrimEntries).Select(address => ParseOne(address, mayBePlain))];

    private static Uri ParseOne(string text, bool mayBePlain)
    {
        var hasScheme = text.Contains("://");
        if (!Uri.TryCreate($"{(hasScheme ? "" : "http://")}{text.TrimEnd('/')}/", UriKind.Absolute, out var address)
            || address is not { Scheme: "http" or "https", UserInfo: "", Query: "" })
        {
            throw new FormatException($"\"{text}\" is not the address of a server.");
        }
        if (address.Scheme == "https" || address.IsLoopback || mayBePlain) return address;
        if (hasScheme) throw new FormatException($"Anybody on the way can read what goes to {text}. Use https, or say --allow-http.");
        return new($"https://{text.TrimEnd('/')}/");
    }

    internal static bool IsAboutTrust(Exception? e) => e is AuthenticationException || (e is not null && IsAboutTrust(e.InnerException));

    /// <summary>Whether the server at this https address can also be called by http.</summary>
    internal async Task<bool> AnswersHttp(Uri address, CancellationToken cancel)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        timeout.CancelAfter(Timeout / 2);
        try
        {
            var page = new UriBuilder(new Uri(address, "health")) { Scheme = Uri.UriSchemeHttp };
            using var answer = await Web.GetAsync(page.Uri, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            return answer.IsSuccessStatusCode;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            return false;
        }
    }

    public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => new RemoteConnection(this, hello, watcher);

    public Task<Answer<byte[]>> Fetch(string name) => Task.Run<Answer<byte[]>>(async () =>
    {
        foreach (var address in addresses)
        {
            try
            {
                return new(CloudStatus.Done, await Web.GetByteArrayAsync(new Uri(address, $"files/{name}")));
            }
            catch (HttpRequestException e) when (e.StatusCode is { } status)
            {
                return new(status == HttpStatusCode.NotFound ? CloudStatus.Missing : CloudStatus.Failed);
            }
            catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
            {
                log.Debug($"{name} can't be fetched from {address}: {e.Message}");
            }
        }
        return new(CloudStatus.Offline);
    });
}
