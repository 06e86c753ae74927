namespace Dornapel.Platform.Online;

/// <summary>Is told, on any thread, what a link has to say unasked.</summary>
public interface ILinkWatcher
{
    /// <param name="greeting">Has the account whose session it is: none when there is no session, or it holds no longer.</param>
    /// <param name="isAgain">The host has forgotten the listeners.</param>
    void Connected(Reply greeting, bool isAgain);

    /// <summary>No server is in reach. The link keeps trying.</summary>
    void Lost();

    void Hear(Reply news);
}
