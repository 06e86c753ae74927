using System.Security.Claims;
using System.Security.Cryptography;
using Dornapel.Platform.Online;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.IdentityModel.Tokens;
using OpenIddict.Abstractions;
using static OpenIddict.Server.OpenIddictServerEvents;

namespace Dornapel.Tests.Server;

/// <summary>A real OpenID provider (OpenIddict) on the loopback address. It insists on PKCE, and asks nobody for a password.</summary>
public sealed class OpenIdProvider : IDisposable
{
    public const string ClientId = "dornapel";

    public string Issuer => web.Urls.First();

    public SigningCredentials Signature { get; } = NewSignature();

    /// <summary>Who sits at the browser; null says no.</summary>
    public string? Person { get; set; }

    private readonly WebApplication web;

    public OpenIdProvider()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        builder.Services.AddRoutingCore().AddOpenIddict().AddServer(server =>
        {
            server.SetAuthorizationEndpointUris("authorize").SetTokenEndpointUris("token").RegisterScopes("email", "profile");
            server.AllowAuthorizationCodeFlow().RequireProofKeyForCodeExchange().AcceptAnonymousClients().EnableDegradedMode();
            server.AddSigningCredentials(Signature).AddEncryptionKey(new SymmetricSecurityKey(RandomNumberGenerator.GetBytes(32)));
            server.UseAspNetCore().DisableTransportSecurityRequirement();
            server.AddEventHandler<ValidateTokenRequestContext>(handler => handler.UseInlineHandler(_ => default));
            server.AddEventHandler<ValidateAuthorizationRequestContext>(handler => handler.UseInlineHandler(asked =>
            {
                if (asked.ClientId != ClientId || !new Uri(asked.RedirectUri!).IsLoopback) asked.Reject("invalid_client");
                return default;
            }));
            server.AddEventHandler<HandleAuthorizationRequestContext>(handler => handler.UseInlineHandler(asked =>
            {
                if (Person is null) asked.Reject("access_denied");
                else asked.Principal = Describe(Person).SetScopes(asked.Request.GetScopes());
                return default;
            }));
        });
        web = builder.Build();
        web.UseAuthentication();
        web.StartAsync().GetAwaiter().GetResult();
    }

    public static SigningCredentials NewSignature() =>
        new(new RsaSecurityKey(RSA.Create(2048)) { KeyId = "one" }, SecurityAlgorithms.RsaSha256);

    public Provider For(string platform) => new(platform, Issuer, ClientId);

    public void Dispose() => web.DisposeAsync().AsTask().GetAwaiter().GetResult();

    private static ClaimsPrincipal Describe(string person) =>
        new ClaimsPrincipal(
            new ClaimsIdentity(
            [
                new("sub", $"id-{person}"), new("email", $"{person}@example.org"), new("name", person),
                new("picture", $"https://example.org/{person}.png"),
            ], "test"))
            .SetDestinations(_ => ["id_token"]);
}
