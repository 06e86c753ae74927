namespace Dornapel.Platform.Time;

/// <summary>The time that web servers write into their answers.</summary>
public static class WebTime
{
    /// <summary>Asks one page after the other, until an answer has the time. Returns null if none has.</summary>
    public static async Task<DateTime?> Ask(IEnumerable<Uri> pages)
    {
        foreach (var page in pages)
        {
            try
            {
                using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(4) };
                using var question = new HttpRequestMessage(HttpMethod.Head, page);
                using var answer = await client.SendAsync(question).ConfigureAwait(false);
                if (answer is { IsSuccessStatusCode: true, Headers.Date: { } date }) return date.UtcDateTime;
            }
            catch (Exception e) when (e is HttpRequestException or TaskCanceledException)
            {
                // The next page may answer.
            }
        }
        return null;
    }
}
