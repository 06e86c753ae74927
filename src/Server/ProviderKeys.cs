using System.Diagnostics;
using Dornapel.Platform.Logging;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Tokens;

namespace Dornapel.Server;

/// <summary>The keys that a provider signs with, as it publishes them. However many ask, they are fetched once.</summary>
internal sealed class ProviderKeys(Provider provider, Log log)
{
    private static readonly TimeSpan Life = TimeSpan.FromHours(12);

    private readonly SemaphoreSlim oneAtATime = new(1);
    private readonly HttpDocumentRetriever documents = new(new HttpClient { Timeout = TimeSpan.FromSeconds(8) })
    {
        RequireHttps = !new Uri(provider.Issuer).IsLoopback,
    };

    private ICollection<SecurityKey> known = [];
    private long fetched;

    public Task<ICollection<SecurityKey>> Get() => GetSince(Stopwatch.GetTimestamp() - (long)(Life.TotalSeconds * Stopwatch.Frequency));

    /// <summary>As they were published at that moment of the <see cref="Stopwatch"/>, or later.</summary>
    public async Task<ICollection<SecurityKey>> GetSince(long moment)
    {
        await oneAtATime.WaitAsync();
        try
        {
            if (known.Count > 0 && fetched >= moment) return known;
            var now = Stopwatch.GetTimestamp();
            var page = $"{provider.Issuer.TrimEnd('/')}/.well-known/openid-configuration";
            known = (await OpenIdConnectConfigurationRetriever.GetAsync(page, documents, CancellationToken.None)).SigningKeys;
            fetched = now;
        }
        catch (Exception e) when (known.Count > 0)
        {
            log.Warn($"{provider.Issuer} doesn't say its keys, and the old ones must do: {e.Message}");
        }
        finally
        {
            oneAtATime.Release();
        }
        return known;
    }
}
