using Dornapel.Platform.Outside;

namespace Dornapel.Platform.Time;

/// <summary>The time that web servers write into their answers.</summary>
public static class WebTime
{
    /// <summary>Asks one address after the other, until one says it. Null when none does.</summary>
    public static async Task<DateTime?> Ask(IEnumerable<string> addresses)
    {
        foreach (var address in addresses)
        {
            if (WebAddress.Parse(address) is not { } page) continue;
            try
            {
                using var client = new HttpClient { Timeout = TimeSpan.FromSeconds(4) };
                using var question = new HttpRequestMessage(HttpMethod.Head, page);
                using var answer = await client.SendAsync(question).ConfigureAwait(false);
                if (answer is { IsSuccessStatusCode: true, Headers.Date: { } date }) return date.UtcDateTime;
            }
            catch (Exception e) when (e is HttpRequestException or TaskCanceledException)
            {
                // The next one may know.
            }
        }
        return null;
    }
}
