using System.Net;
using System.Net.Sockets;
using System.Security.Claims;
using System.Text;
using Dornapel.Platform.Logging;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;

namespace Dornapel.Platform.Online;

/// <summary>
/// Signs in with OpenID Connect as a desktop program does (RFC 8252): in the system's browser, with PKCE, and with a redirect to the
/// loopback address. The browser's request stays open until <see cref="ShowResult"/> answers it.
/// </summary>
internal sealed class BrowserSignIn(Provider provider, Action<Uri> openBrowser, Log log)
{
    /// <summary>Why there is no proof; null if the player cancelled.</summary>
    public SignInFault? Fault { get; private set; }

    // Providers keep their own page open for an hour too: the player may have to find their phone.
    private static readonly TimeSpan Timeout = TimeSpan.FromHours(1);

    /// <summary>The time-out of each request to the provider. Meanwhile the player sees only that the game is waiting.</summary>
    private static readonly TimeSpan ProviderTimeout = TimeSpan.FromSeconds(10);

    private readonly HttpListener listener = new();
    private HttpListenerResponse? openResponse;

    /// <summary>Returns the provider's token, or null after a failure. The server checks the token; the game has no reason to.</summary>
    /// <param name="asksForAccount">Lets the player choose, instead of taking the account that signed in last in this browser.</param>
    public async Task<Proof?> GetProof(string nonce, bool asksForAccount, CancellationToken cancel)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        timeout.CancelAfter(Timeout);
        try
        {
            var redirect = $"http://127.0.0.1:{FreePort()}/";
            listener.Prefixes.Add(redirect);
            listener.Start();

            if (await Discover(timeout.Token) is not { } published) return null;
            var client = new OidcClient(new()
            {
                Authority = provider.Issuer,
                ClientId = provider.ClientId,
                ClientSecret = provider.ClientSecret,
                RedirectUri = redirect,
                Scope = "openid email profile",
                LoadProfile = false,
                DisablePushedAuthorization = true,
                BackchannelTimeout = ProviderTimeout,
                // Large providers serve their pages from other hosts than their issuer's.
                Policy = { Discovery = { ValidateEndpoints = false } },
            });
            var parameters = new Parameters { { "nonce", nonce } };
            if (asksForAccount) parameters.Add("prompt", PromptFor(published));
            var login = await client.PrepareLoginAsync(parameters, timeout.Token);
            if (login.IsError) return Fail(SignInFault.OutOfReach, login.Error);

            // The system opens whatever it is given, and this address comes from outside.
            var page = new Uri(login.StartUrl);
            if (page.Scheme != "https" && !(page.Scheme == "http" && page.IsLoopback))
                return Fail(SignInFault.Failed, "its page is not a safe address");
            openBrowser(page);

            var answer = await WaitForBrowser(login.State, timeout.Token);
            if (answer.QueryString["error"] is { } error)
            {
                var isCancelled = error is "access_denied" or "user_cancelled_authorize";
                var fault = isCancelled ? SignInFault.Declined : SignInFault.Failed;
                return Fail(fault, $"{error} {answer.QueryString["error_description"]}");
            }
            // A hostile provider could redirect the player to an honest one. Without this check, the game would then pass the honest
            // provider's answer on to the hostile one.
            if (answer.QueryString["iss"] is { } issuer && issuer.TrimEnd('/') != provider.Issuer.TrimEnd('/'))
                return Fail(SignInFault.Failed, $"the answer comes from {issuer}");
            var result = await client.ProcessResponseAsync(answer.Url!.Query, login, cancellationToken: timeout.Token);
            if (result.IsError || result.IdentityToken is null) return Fail(SignInFault.Failed, result.Error);

            var person = await Describe(client, result, timeout.Token);
            return new(result.IdentityToken, Claim(person, "email"), Claim(person, "name"), Claim(person, "picture"));
        }
        catch (Exception e)
        {
            if (cancel.IsCancellationRequested) return null;
            return Fail(e.InnerException is TimeoutException ? SignInFault.OutOfReach : SignInFault.Failed, e.Message);
        }
    }

    /// <summary>Shows the result in the browser, where the player is looking, and stops listening.</summary>
    public void ShowResult(string words) => Task.Run(() =>
    {
        try
        {
            openResponse?.Close(Page(words), willBlock: true);
        }
        catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException)
        {
            log.Debug($"The browser did not wait for the result: {e.Message}");
        }
        listener.Close();
    });

    private static string PromptFor(DiscoveryDocumentResponse published)
    {
        string[] supported = [.. published.PromptValuesSupported ?? []];
        // Google supports "select_account" without publishing it, and refuses "login".
        var canSelect = supported.Contains("select_account")
            || (supported.Length == 0 && published.Issuer == "https://accounts.google.com");
        return canSelect ? "select_account" : "login";
    }

    private static string Claim(IEnumerable<Claim> person, string name) => person.FirstOrDefault(claim => claim.Type == name)?.Value ?? "";

    private static byte[] Page(string words) => Encoding.UTF8.GetBytes($$"""
        <!DOCTYPE html><html><head><meta charset="utf-8"><title>Dornapel</title><style>
        body { display: grid; place-items: center; min-height: 90vh; margin: 0 2em; background: #fff6e8; color: #5a3420; }
        p { font: 1.4em sans-serif; max-width: 30em; text-align: center; text-wrap: balance; }
        </style></head><body><p>{{WebUtility.HtmlEncode(words)}}</p></body></html>
        """);

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task<DiscoveryDocumentResponse?> Discover(CancellationToken cancel)
    {
        using var web = new HttpClient { Timeout = ProviderTimeout };
        var request = new DiscoveryDocumentRequest { Address = provider.Issuer, Policy = { ValidateEndpoints = false } };
        var published = await web.GetDiscoveryDocumentAsync(request, cancel);
        if (!published.IsError) return published;
        Fail(RemoteHost.IsAboutTrust(published.Exception) ? SignInFault.Untrusted : SignInFault.OutOfReach, published.Error);
        return null;
    }

    private async Task<HttpListenerRequest> WaitForBrowser(string state, CancellationToken cancel)
    {
        while (true)
        {
            var visit = await listener.GetContextAsync().WaitAsync(cancel);
            var isOurs = visit.Request.QueryString["state"] == state;
            visit.Response.StatusCode = isOurs ? 200 : 404;
            visit.Response.ContentType = "text/html; charset=utf-8";
            if (!isOurs)
            {
                visit.Response.Close();
                continue;
            }
            openResponse = visit.Response;
            return visit.Request;
        }
    }

    /// <summary>Asks the provider for the player's details if the token has no name.</summary>
    private async Task<IEnumerable<Claim>> Describe(OidcClient client, LoginResult result, CancellationToken cancel)
    {
        var claims = result.User.Claims;
        if (Claim(claims, "name") != "" || !client.Options.ProviderInformation.SupportsUserInfo) return claims;
        var details = await client.GetUserInfoAsync(result.AccessToken, cancel);
        if (details.IsError)
        {
            log.Info($"{provider.Issuer} did not return the details of the player: {details.Error}");
            return claims;
        }
        var isSamePerson = Claim(details.Claims, "sub") == Claim(claims, "sub");
        return isSamePerson ? claims.Concat(details.Claims) : claims;
    }

    private Proof? Fail(SignInFault fault, string? reason)
    {
        Fault = fault;
        log.Warn($"Signing in at {provider.Issuer} has failed: {reason}");
        return null;
    }
}
