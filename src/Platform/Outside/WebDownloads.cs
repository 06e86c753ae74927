namespace Dornapel.Platform.Outside;

/// <summary>Fetches each file with a plain GET request.</summary>
public sealed class WebDownloads : IDownloads, IDisposable
{
    private const int LargestFile = 2 << 20;
    private const int Stride = 32 << 10;

    private readonly Lazy<HttpClient> client = new(() => new() { MaxResponseContentBufferSize = LargestFile });

    public Task<Download> Get(Uri address, double seconds) => Task.Run(async () =>
    {
        try
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            return new Download(await client.Value.GetByteArrayAsync(address, patience.Token));
        }
        catch (Exception e) when (IsFailure(e))
        {
            return new Download(null, e.Message);
        }
    });

    public Task<Download> Get(Uri address, double seconds, long largest, Action<long> received) => Task.Run(async () =>
    {
        try
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            using var body = await client.Value.GetStreamAsync(address, patience.Token);
            using var whole = new MemoryStream();
            var piece = new byte[Stride];
            // The time limit starts again only after a full stride, so that a trickle of bytes can't keep a download open for ever.
            while (await body.ReadAsync(piece, patience.Token) is > 0 and var count)
            {
                if (whole.Length + count > largest) return new Download(null, $"It is larger than {largest} bytes.");
                if ((whole.Length + count) / Stride > whole.Length / Stride) patience.CancelAfter(TimeSpan.FromSeconds(seconds));
                whole.Write(piece, 0, count);
                received(whole.Length);
            }
            return new Download(whole.ToArray());
        }
        catch (Exception e) when (IsFailure(e))
        {
            return new Download(null, e is OperationCanceledException ? "It comes too slowly." : e.Message);
        }
    });

    public Task<long> GetSize(Uri address, double seconds) => Task.Run(async () =>
    {
        try
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            using var request = new HttpRequestMessage(HttpMethod.Head, address);
            using var answer = await client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience.Token);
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

    private static bool IsFailure(Exception e) =>
        e is HttpRequestException or OperationCanceledException or InvalidOperationException or IOException;
}
