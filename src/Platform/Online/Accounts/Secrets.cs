using System.Security.Cryptography;
using System.Text;

namespace Dornapel.Platform.Online;

/// <summary>Creates and hashes keys and sessions. They are long and random, so a plain hash keeps them safe.</summary>
public static class Secrets
{
    public static string New() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>The nonce of a token. It names the server and the device, so that no server can use the token at another.</summary>
    /// <param name="server">The server's <see cref="ICloudHost.Name"/>.</param>
    public static string NonceFor(string server, string device) => $"{server}/{Hash(device)}";

    internal static bool AreSame(string? given, string? right) => given is not null && !string.IsNullOrEmpty(right)
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Hash(given)), Encoding.UTF8.GetBytes(Hash(right)));
}
