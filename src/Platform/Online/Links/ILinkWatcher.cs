namespace Dornapel.Platform.Online;

/// <summary>Is told, on any thread, what a link has to say unasked.</summary>
public interface ILinkWatcher
{
    /// <param name="player">Whose the session is; null when there is none, or it holds no longer.</param>
    /// <param name="isAgain">The host has forgotten the listeners.</param>
    void Connected(string? player, bool isAgain);

    /// <summary>No server is in reach. The link keeps trying.</summary>
    void Lost();

    void Hear(Reply news);
}
