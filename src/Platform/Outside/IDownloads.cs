namespace Dornapel.Platform.Outside;

/// <summary>Fetches small files from the web.</summary>
public interface IDownloads
{
    /// <summary>Fetches a file within a time limit. Never throws; the result holds the error. May complete on any thread.</summary>
    Task<Download> Get(Uri address, double seconds);

    /// <summary>Fetches a larger file. Gives up if it is too large, or if a small part of it takes longer than the time limit.</summary>
    /// <param name="received">Called on any thread with the number of bytes so far.</param>
    Task<Download> Get(Uri address, double seconds, long maxBytes, Action<long> received) => Get(address, seconds);

    /// <summary>Asks for the size of a file without fetching it. Returns -1 if the server doesn't say.</summary>
    Task<long> GetSize(Uri address, double seconds) => Task.FromResult(-1L);
}
