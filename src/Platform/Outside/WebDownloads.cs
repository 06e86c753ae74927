namespace Dornapel.Platform.Outside;

/// <summary>One plain GET for each file.</summary>
public sealed class WebDownloads : IDownloads, IDisposable
{
    private const int LargestFile = 2 << 20;

    private readonly Lazy<HttpClient> client = new(() => new() { MaxResponseContentBufferSize = LargestFile });

    public Task<Download> Get(Uri address, double seconds) => Task.Run(async () =>
    {
        try
        {
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(seconds));
            return new Download(await client.Value.GetByteArrayAsync(address, patience.Token));
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or InvalidOperationException or IOException)
        {
            return new Download(null, e.Message);
        }
    });

    public void Dispose()
    {
        if (client.IsValueCreated) client.Value.Dispose();
    }
}
