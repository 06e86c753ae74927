using System.Security.Claims;
using System.Security.Cryptography;
using Dornapel.Platform.Online;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Options;
using Microsoft.IdentityModel.Tokens;
using OpenIddict.Abstractions;
using OpenIddict.Server;
using static OpenIddict.Server.OpenIddictServerEvents;

namespace Dornapel.Tests.Server;

/// <summary>A real OpenID provider (OpenIddict) on the loopback address. It requires PKCE, and never asks for a password.</summary>
public sealed class OpenIdProvider : IDisposable
{
    public const string ClientId = "dornapel";

    public string Issuer => web.Urls.First();

    public SigningCredentials Signature { get; private set; } = NewSignature();

    /// <summary>The person who signs in at the browser. If null, the provider answers with <see cref="Error"/>.</summary>
    public string? Person { get; set; }

    /// <summary>By default, the person declines.</summary>
    public string Error { get; set; } = "access_denied";

    /// <summary>The parameter "prompt" of the last request to sign in.</summary>
    public string? Prompt { get; private set; }

    /// <summary>
    /// Whether tokens contain only the person's id. The name, e-mail address and picture must then be requested separately.
    /// </summary>
    public bool IsTerse { get; set; }

    /// <summary>Whether tokens are issued for another device than the one that requests them.</summary>
    public bool MixesUpDevices { get; set; }

    /// <summary>Pages are delivered only after this has completed.</summary>
    public Task Pause { get; set; } = Task.CompletedTask;

    private readonly WebApplication web;

    public OpenIdProvider()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        builder.Services.AddRoutingCore().AddOpenIddict().AddServer(server =>
        {
            server.SetAuthorizationEndpointUris("authorize").SetTokenEndpointUris("token").SetUserInfoEndpointUris("userinfo");
            server.RegisterScopes("email", "profile");
            server.AllowAuthorizationCodeFlow().RequireProofKeyForCodeExchange().AcceptAnonymousClients().EnableDegradedMode();
            server.AddSigningCredentials(Signature).AddEncryptionKey(new SymmetricSecurityKey(RandomNumberGenerator.GetBytes(32)));
            server.UseAspNetCore().DisableTransportSecurityRequirement();
            // Accepts every request for a token.
            server.AddEventHandler<ValidateTokenRequestContext>(handler => handler.UseInlineHandler(_ => default));
            server.AddEventHandler<ValidateAuthorizationRequestContext>(handler => handler.UseInlineHandler(asked =>
            {
                if (asked.ClientId != ClientId || !new Uri(asked.RedirectUri!).IsLoopback) asked.Reject("invalid_client");
                return default;
            }));
            server.AddEventHandler<HandleAuthorizationRequestContext>(handler => handler.UseInlineHandler(asked =>
            {
                Prompt = asked.Request.Prompt;
                if (MixesUpDevices) asked.Request.Nonce = "another device";
                if (Person is null) asked.Reject(Error);
                else asked.Principal = Describe(Person).SetScopes(asked.Request.GetScopes()).SetDestinations(TokensWith);
                return default;
            }));
            server.AddEventHandler<HandleUserInfoRequestContext>(handler => handler.UseInlineHandler(asked =>
            {
                var person = asked.AccessTokenPrincipal!.GetClaim("sub")!["id-".Length..];
                foreach (var claim in Describe(person).Claims)
                    asked.Claims[claim.Type] = claim.Value;
                return default;
            }));
        });
        web = builder.Build();
        web.Use(async (_, next) =>
        {
            await Pause;
            await next();
        });
        web.UseAuthentication();
        web.StartAsync().GetAwaiter().GetResult();
    }

    public static SigningCredentials NewSignature() =>
        new(new RsaSecurityKey(RSA.Create(2048)) { KeyId = $"{Guid.NewGuid()}" }, SecurityAlgorithms.RsaSha256);

    /// <summary>Replaces the keys, as providers do from time to time. The old ones are no longer published.</summary>
    public void ChangeKeys()
    {
        Signature = NewSignature();
        var used = web.Services.GetRequiredService<IOptionsMonitor<OpenIddictServerOptions>>().CurrentValue.SigningCredentials;
        used.Clear();
        used.Add(Signature);
    }

    public Provider For(string platform) => new(platform, Issuer, ClientId);

    public void Dispose() => web.DisposeAsync().AsTask().GetAwaiter().GetResult();

    private string[] TokensWith(Claim claim)
    {
        if (claim.Type == "sub") return ["id_token", "access_token"];
        return IsTerse ? [] : ["id_token"];
    }

    private static ClaimsPrincipal Describe(string person) =>
        new ClaimsPrincipal(
            new ClaimsIdentity(
            [
                new("sub", $"id-{person}"), new("email", $"{person}@example.org"), new("name", person),
                new("picture", $"https://example.org/{person}.png"),
            ], authenticationType: "test"));
}
