namespace Dornapel.Platform.Online;

/// <summary>Receives the events of a connection, on any thread.</summary>
public interface ICloudEvents
{
    /// <param name="greeting">The host's first reply. Its account is null if there is no session, or if the session has ended.</param>
    /// <param name="isAgain">Whether there was an earlier attempt to connect. If so, the host may not know the listeners, and they have to
    /// subscribe again.</param>
    void Connected(Reply greeting, bool isAgain);

    /// <summary>No server can be reached. The connection keeps trying.</summary>
    void Lost();

    /// <summary>A listener's documents have changed.</summary>
    void Hear(Reply news);
}
