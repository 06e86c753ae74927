namespace Dornapel.Platform.Outside;

/// <summary>Fetches small files from the web.</summary>
public interface IDownloads
{
    /// <summary>Ends in time, on any thread, and never throws: what went wrong is the fault of the answer.</summary>
    Task<Download> Get(Uri address, double seconds);
}
