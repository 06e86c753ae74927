using System.Diagnostics;
using Dornapel.Platform.Logging;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Dornapel.Server;

/// <summary>Checks an id token against the keys that its provider publishes: signature, issuer, audience, expiry and nonce.</summary>
/// <param name="addresses">The server's own addresses, at which players may be signing in.</param>
internal sealed class TokenCheck(IReadOnlyList<Provider> providers, IReadOnlyList<Uri> addresses, Log log) : ITokenCheck
{
    public IReadOnlyList<Provider> Providers => providers;

    private readonly Dictionary<Provider, ProviderKeys> keys = providers.ToDictionary(each => each, each => new ProviderKeys(each, log));

    public async Task<Identity?> Check(string platform, string token, string device)
    {
        if (providers.FirstOrDefault(each => each.Platform == platform) is not { } provider) return null;
        var issuer = provider.Issuer.TrimEnd('/');
        var askedAt = Stopwatch.GetTimestamp();
        var result = await Validate(await keys[provider].Get());
        // Providers change their keys from time to time.
        if (result.Exception is SecurityTokenSignatureKeyNotFoundException) result = await Validate(await keys[provider].GetSince(askedAt));
        if (FaultOf(result) is { } fault)
        {
            log.Info($"A sign-in with {platform} is refused: {fault}.");
            return null;
        }
        var subject = Claim("sub");
        var email = Claim("email");
        var label = email != "" && platform != "APPLE" ? email : subject;
        return new($"{issuer} {subject}", label, email, Claim("name"), Claim("picture"));

        Task<TokenValidationResult> Validate(ICollection<SecurityKey> signing) => new JsonWebTokenHandler().ValidateTokenAsync(token, new()
        {
            IssuerSigningKeys = signing,
            ValidIssuers = [issuer, $"{issuer}/"],
            ValidAudience = provider.ClientId,
            ClockSkew = TimeSpan.FromMinutes(1),
        });

        // The token itself is never logged, because anybody who reads the log could use it.
        string? FaultOf(TokenValidationResult result) => result.Exception switch
        {
            SecurityTokenInvalidIssuerException => $"its token is not from {issuer}",
            SecurityTokenInvalidAudienceException => $"its token is not for the client \"{provider.ClientId}\"",
            SecurityTokenExpiredException or SecurityTokenNotYetValidException =>
                "its token is not valid now; is the server's clock right?",
            SecurityTokenSignatureKeyNotFoundException => "its token is signed with a key that the provider doesn't publish",
            { } other => $"its token is not sound ({other.GetType().Name})",
            null when !IsForDevice(Claim("nonce")) => "its token was made for another device",
            null when !addresses.Any(each => Claim("nonce") == Secrets.NonceFor(RemoteHost.NameOf(each), device)) =>
                $"the player is signing in at {ServerIn(Claim("nonce"))}, which is not among the \"addresses\" in server.json",
            null when Claim("sub") == "" => "its token has no \"sub\"",
            _ => null,
        };

        // A nonce begins with the server's name. The rest depends only on the device.
        bool IsForDevice(string nonce) => nonce.EndsWith(Secrets.NonceFor(server: "", device), StringComparison.Ordinal);

        // Only the address is logged, because anybody can send a nonce with any text.
        static string ServerIn(string nonce) =>
            Uri.TryCreate(nonce, UriKind.Absolute, out var server) ? RemoteHost.NameOf(server) : "an unreadable address";

        string Claim(string name) => result.Claims.TryGetValue(name, out var value) ? value as string ?? "" : "";
    }
}
