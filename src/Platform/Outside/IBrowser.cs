namespace Dornapel.Platform.Outside;

/// <summary>Opens web pages for the player.</summary>
public interface IBrowser
{
    /// <returns>False if there is no browser.</returns>
    bool Open(Uri page);
}
