namespace Dornapel.Platform.Online;

/// <summary>Checks the tokens with which players sign in.</summary>
public interface ITokenCheck
{
    IReadOnlyList<Provider> Providers { get; }

    /// <summary>Returns null for a token that is forged, expired, or made for another game or device.</summary>
    /// <param name="platform">The key of the provider, such as "GOOGLE".</param>
    /// <param name="device">The secret of the device that sent the token.</param>
    /// <exception cref="ProviderException">The provider can't be reached.</exception>
    Task<Identity?> Check(string platform, string token, string device);
}
