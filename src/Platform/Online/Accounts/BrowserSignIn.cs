using System.Net;
using System.Net.Sockets;
using System.Text;
using Dornapel.Platform.Logging;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;

namespace Dornapel.Platform.Online;

/// <summary>
/// OpenID Connect as a desktop program does it (RFC 8252): the system's browser, PKCE, and a way back on the loopback address.
/// </summary>
internal sealed class BrowserSignIn(Action<Uri> openBrowser, Log log)
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    /// <summary>The provider's word on who the player is. The server checks it; the game has no reason to.</summary>
    public async Task<Answer<string>> GetToken(Provider provider, string nonce, CancellationToken cancel)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        patience.CancelAfter(Patience);
        try
        {
            var wayBack = $"http://127.0.0.1:{FreePort()}/";
            using var listener = new HttpListener { Prefixes = { wayBack } };
            listener.Start();
            var client = new OidcClient(new()
            {
                Authority = provider.Issuer,
                ClientId = provider.ClientId,
                ClientSecret = provider.ClientSecret,
                RedirectUri = wayBack,
                Scope = "openid email profile",
                LoadProfile = false,
                DisablePushedAuthorization = true,
                // Large providers have their pages on other hosts than their name.
                Policy = { Discovery = { ValidateEndpoints = false } },
            });
            var asked = await client.PrepareLoginAsync(new Parameters { { "nonce", nonce } }, patience.Token);
            if (asked.IsError) return Fail(asked.Error);
            // The system opens whatever it is given, and this comes from outside.
            var page = new Uri(asked.StartUrl);
            if (page.Scheme != "https" && !(page.Scheme == "http" && page.IsLoopback)) return Fail("its page is not a safe address");
            openBrowser(page);
            var answer = await WaitForBrowser(listener, asked.State, patience.Token);
            var result = await client.ProcessResponseAsync(answer, asked, cancellationToken: patience.Token);
            return result.IsError || result.IdentityToken is null ? Fail(result.Error) : new(CloudStatus.Done, result.IdentityToken);
        }
        catch (Exception e)
        {
            return Fail(e.Message);
        }

        Answer<string> Fail(string? reason)
        {
            log.Warn($"Signing in at {provider.Issuer} has failed: {reason}");
            return new(CloudStatus.Failed);
        }
    }

    private static async Task<string> WaitForBrowser(HttpListener listener, string state, CancellationToken cancel)
    {
        while (true)
        {
            var visit = await listener.GetContextAsync().WaitAsync(cancel);
            var isOurs = visit.Request.QueryString["state"] == state;
            visit.Response.StatusCode = isOurs ? 200 : 404;
            visit.Response.ContentType = "text/plain; charset=utf-8";
            visit.Response.Close(Encoding.UTF8.GetBytes(isOurs ? "You can close this page and go back to the game." : ""), willBlock: true);
            if (isOurs) return visit.Request.Url!.Query;
        }
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
