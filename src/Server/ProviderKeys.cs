using System.Diagnostics;
using Dornapel.Platform.Logging;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Tokens;

namespace Dornapel.Server;

/// <summary>The public keys of a provider. Sign-ins that need them at the same time share one request.</summary>
internal sealed class ProviderKeys(Provider provider, Log log)
{
    private static readonly TimeSpan MaxAge = TimeSpan.FromHours(12);
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromMinutes(1);

    private readonly SemaphoreSlim oneAtATime = new(1);
    private readonly HttpDocumentRetriever documents = new(new HttpClient { Timeout = TimeSpan.FromSeconds(8) })
    {
        RequireHttps = !new Uri(provider.Issuer).IsLoopback,
    };

    private ICollection<SecurityKey> keys = [];
    private long askedAt;
    private long expiry;

    /// <summary>Returns the known keys at once while they are valid, and otherwise requests new ones.</summary>
    public async Task<ICollection<SecurityKey>> Get() =>
        Stopwatch.GetTimestamp() < Interlocked.Read(ref expiry) ? keys : await GetSince(earliestRequest: expiry);

    /// <summary>
    /// Returns keys requested at the given <see cref="Stopwatch"/> time or later, or the old ones if the provider doesn't answer.
    /// </summary>
    /// <exception cref="ProviderException">The provider doesn't answer, and there are no old keys.</exception>
    public async Task<ICollection<SecurityKey>> GetSince(long earliestRequest)
    {
        await oneAtATime.WaitAsync();
        try
        {
            if (keys.Count > 0 && askedAt >= earliestRequest) return keys;
            askedAt = Stopwatch.GetTimestamp();
            var page = $"{provider.Issuer.TrimEnd('/')}/.well-known/openid-configuration";
            var published = await OpenIdConnectConfigurationRetriever.GetAsync(page, documents, CancellationToken.None);
            keys = published.SigningKeys;
            KeepAtLeastFor(MaxAge);
        }
        catch (Exception e)
        {
            // The exception's own message says little more than the address.
            var reason = e.Data[HttpDocumentRetriever.StatusCode] ?? Reason.Of(e.InnerException ?? e);
            if (keys.Count == 0) throw new ProviderException($"The issuer {provider.Issuer} doesn't return its keys: {reason}", e);
            log.Warn($"The issuer {provider.Issuer} doesn't return its keys, so the old ones stay in use: {reason}");
            KeepAtLeastFor(PauseAfterFailure);
        }
        finally
        {
            oneAtATime.Release();
        }
        return keys;
    }

    private void KeepAtLeastFor(TimeSpan time)
    {
        var until = Stopwatch.GetTimestamp() + (long)(time.TotalSeconds * Stopwatch.Frequency);
        Interlocked.Exchange(ref expiry, Math.Max(until, expiry));
    }
}
