using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Dornapel.Tests.Server;

/// <summary>A hostile sign-in provider. It redirects players to an honest provider, to steal the honest provider's answer.</summary>
internal sealed class FalseProvider : IDisposable
{
    public string Issuer => web.Urls.First();

    public ConcurrentQueue<string> RequestedPaths { get; } = [];

    private readonly WebApplication web;

    public FalseProvider(string honestIssuer)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        web = builder.Build();
        web.Run(context =>
        {
            RequestedPaths.Enqueue(context.Request.Path);
            if (context.Request.Path == "/authorize")
            {
                context.Response.Redirect($"{honestIssuer}/authorize{context.Request.QueryString}");
                return Task.CompletedTask;
            }
            // The same answer serves as the provider's configuration and as its list of keys.
            return context.Response.WriteAsync($$"""
                {
                    "issuer": "{{Issuer}}", "authorization_endpoint": "{{Issuer}}/authorize", "token_endpoint": "{{Issuer}}/token",
                    "jwks_uri": "{{Issuer}}/keys", "keys": []
                }
                """);
        });
        web.StartAsync().GetAwaiter().GetResult();
    }

    public void Dispose() => web.DisposeAsync().AsTask().GetAwaiter().GetResult();
}
