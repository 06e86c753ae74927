using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Tokens;

namespace Dornapel.Server;

/// <summary>Checks an id token against the keys that its provider publishes: signature, issuer, audience, expiry and nonce.</summary>
internal sealed class TokenCheck(IReadOnlyList<Provider> providers) : ITokenCheck
{
    public IReadOnlyList<Provider> Providers => providers;

    private readonly Dictionary<Provider, ConfigurationManager<OpenIdConnectConfiguration>> published = providers.ToDictionary(
        provider => provider,
        provider => new ConfigurationManager<OpenIdConnectConfiguration>(
            $"{provider.Issuer.TrimEnd('/')}/.well-known/openid-configuration",
            new OpenIdConnectConfigurationRetriever(),
            new HttpDocumentRetriever(new HttpClient { Timeout = TimeSpan.FromSeconds(30) })
            {
                RequireHttps = !new Uri(provider.Issuer).IsLoopback,
            }));

    public async Task<Identity?> Check(string platform, string token, string nonce)
    {
        if (providers.FirstOrDefault(each => each.Platform == platform) is not { } provider) return null;
        var issuer = provider.Issuer.TrimEnd('/');
        var result = await new JsonWebTokenHandler().ValidateTokenAsync(token, new TokenValidationParameters
        {
            IssuerSigningKeys = (await published[provider].GetConfigurationAsync()).SigningKeys,
            ValidIssuers = [issuer, $"{issuer}/"],
            ValidAudience = provider.ClientId,
            ClockSkew = TimeSpan.FromMinutes(1),
        });
        // Providers change their keys now and then.
        if (result.Exception is SecurityTokenSignatureKeyNotFoundException) published[provider].RequestRefresh();
        if (!result.IsValid || Claim("nonce") != nonce || Claim("sub") is not { Length: > 0 } subject) return null;
        var email = Claim("email");
        return new($"{issuer} {subject}", email == "" || platform == "APPLE" ? subject : email, email, Claim("name"), Claim("picture"));

        string Claim(string name) => result.Claims.TryGetValue(name, out var value) ? value as string ?? "" : "";
    }
}
