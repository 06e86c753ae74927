/*
 * Fetches files or their sizes over HTTP, on pool threads through Task.Run. The requests share one
 * HttpClient, which is made when first needed and kept until Dispose. Each request has its own
 * timeout, and the exceptions that IsFailure accepts become results: Failed turns them into a
 * Download without bytes, and GetSize returns -1.
 */
namespace Dornapel.Platform.Outside;

/// <summary>Fetches each file with a plain GET request.</summary>
public sealed class WebDownloads : IDownloads, IDisposable
{
    private const int MaxSmallFileBytes = 2 << 20;
    private const int BytesPerTimeLimit = 32 << 10;

    /// <summary>
    /// The cap holds for bodies that the client buffers itself, as GetByteArrayAsync does; a body
    /// read as a stream is limited by maxBytes instead.
    /// </summary>
    private readonly Lazy<HttpClient> client = new(() => new() { MaxResponseContentBufferSize = MaxSmallFileBytes });

    public Task<Download> Get(Uri address, double seconds) => Task.Run(async () =>
    {
        try
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            return new Download(await client.Value.GetByteArrayAsync(address, timeout.Token));
        }
        catch (Exception e) when (IsFailure(e))
        {
            return Failed(e);
        }
    });

    public Task<Download> Get(Uri address, double seconds, long maxBytes, Action<long> received) => Task.Run(async () =>
    {
        try
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            using var body = await client.Value.GetStreamAsync(address, timeout.Token);
            using var file = new MemoryStream();
            var buffer = new byte[BytesPerTimeLimit];
            while (await body.ReadAsync(buffer, timeout.Token) is > 0 and var count)
            {
                // Checked before the bytes are stored, so the file holds maxBytes at most; a file
                // of exactly that size passes.
                if (file.Length + count > maxBytes) return new(null, $"It is larger than {maxBytes} bytes.") { IsRefused = true };
                // The time limit starts again only after every BytesPerTimeLimit bytes, so that a trickle can't go on for ever.
                var isPartComplete = (file.Length + count) / BytesPerTimeLimit > file.Length / BytesPerTimeLimit;
                // With 30000 bytes stored and 5000 arriving, the quotient by 32768 goes from 0 to
                // 1, and the time starts anew.
                if (isPartComplete) timeout.CancelAfter(TimeSpan.FromSeconds(seconds));
                file.Write(buffer, 0, count);
                received(file.Length);
            }
            return new Download(file.ToArray());
        }
        catch (Exception e) when (IsFailure(e))
        {
            return Failed(e);
        }
    });

    public Task<long> GetSize(Uri address, double seconds) => Task.Run(async () =>
    {
        try
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            using var request = new HttpRequestMessage(HttpMethod.Head, address);
            using var answer = await client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            // An error status throws here, and so ends in -1 just like a missing length.
            return answer.EnsureSuccessStatusCode().Content.Headers.ContentLength ?? -1;
        }
        catch (Exception e) when (IsFailure(e))
        {
            return -1;
        }
    });

    public void Dispose()
    {
        if (client.IsValueCreated) client.Value.Dispose();
    }

    /// <summary>
    /// A 404 carries a status code and counts as refused; a failed connection or a timeout has
    /// none.
    /// </summary>
    private static Download Failed(Exception e) => new(null, e is OperationCanceledException ? "It comes too slowly." : e.Message)
    {
        IsRefused = e is HttpRequestException { StatusCode: not null },
    };

    private static bool IsFailure(Exception e) =>
        e is HttpRequestException or OperationCanceledException or InvalidOperationException or IOException;
}
