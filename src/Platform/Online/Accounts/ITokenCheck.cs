namespace Dornapel.Platform.Online;

/// <summary>Knows the providers of a server, and whether a token is theirs.</summary>
public interface ITokenCheck
{
    IReadOnlyList<Provider> Providers { get; }

    /// <summary>Null for a token that is forged, expired, or meant for somebody else. Throws when the provider is out of reach.</summary>
    /// <param name="device">The secret of the device that shows it.</param>
    Task<Identity?> Check(string platform, string token, string device);
}
