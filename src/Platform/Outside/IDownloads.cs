namespace Dornapel.Platform.Outside;

/// <summary>Fetches small files from the web.</summary>
public interface IDownloads
{
    /// <summary>Ends in time, on any thread, and never throws: what went wrong is the fault of the answer.</summary>
    Task<Download> Get(Uri address, double seconds);

    /// <summary>The same for a file that takes a while. It is given up beyond a size, or when it comes too slowly.</summary>
    /// <param name="received">Hears, on any thread, how many bytes are here.</param>
    Task<Download> Get(Uri address, double seconds, long largest, Action<long> received) => Get(address, seconds);

    /// <summary>The bytes that a file is said to have, without fetching it; -1 where nobody says.</summary>
    Task<long> GetSize(Uri address, double seconds) => Task.FromResult(-1L);
}
