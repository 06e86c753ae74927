namespace Dornapel.Platform.Outside;

/// <summary>Shows the player a page of the web.</summary>
public interface IBrowser
{
    /// <returns>False when there is nothing to show it in.</returns>
    bool Open(Uri page);
}
