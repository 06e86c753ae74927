namespace Dornapel.Platform.Online;

/// <summary>An OpenID provider that a server accepts.</summary>
/// <param name="Platform">The provider's name in sign-ins and stored accounts: "GOOGLE" or "APPLE".</param>
/// <param name="ClientSecret">Some providers require this even from a desktop program. Every player gets it, so it isn't really
/// secret.</param>
public sealed record Provider(string Platform, string Issuer, string ClientId, string? ClientSecret = null);
