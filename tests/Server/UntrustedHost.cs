/*
 * Listens on a free loopback port and answers callers in a background loop, either with a TLS
 * handshake under a self-signed certificate or with a few fixed bytes. The constructor starts the
 * listener before the loop, which can't accept callers earlier, and Address has a real port only
 * from then on.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Dornapel.Tests.Server;

/// <summary>Greets everybody by https, with a certificate that it has signed itself or with none.</summary>
internal sealed class UntrustedHost : IDisposable
{
    public Uri Address => new($"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/");

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly X509Certificate2 certificate;
    private readonly bool hasCertificate;

    /// <param name="hasCertificate">Whether the certificate is ready. Until then, the host refuses everybody.</param>
    public UntrustedHost(bool hasCertificate = true)
    {
        this.hasCertificate = hasCertificate;
        using var key = ECDsa.Create();
        var now = TimeProvider.System.GetUtcNow();
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        certificate = request.CreateSelfSigned(now.AddDays(-1), now.AddDays(1));
        listener.Start();
        _ = GreetAll();
    }

    public void Dispose()
    {
        // This makes the pending accept fail, which ends the endless loop in GreetAll.
        listener.Dispose();
        certificate.Dispose();
    }

    private async Task GreetAll()
    {
        byte[] refusal = [21, 3, 3, 0, 2, 2, 80];
        while (true)
        {
            var caller = (await listener.AcceptTcpClientAsync()).GetStream();
            // The answer isn't awaited, so a caller who breaks off the handshake neither delays
            // nor ends the loop.
            _ = hasCertificate ? new SslStream(caller).AuthenticateAsServerAsync(certificate) : caller.WriteAsync(refusal).AsTask();
        }
    }
}
