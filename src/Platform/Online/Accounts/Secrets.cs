using System.Security.Cryptography;
using System.Text;

namespace Dornapel.Platform.Online;

/// <summary>Creates and hashes keys and sessions. They are long and random, so a plain hash keeps them safe.</summary>
public static class Secrets
{
    public static string New() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>
    /// The nonce of a provider's id token. It keeps a server that receives the token from signing in with it at another server.
    /// </summary>
    /// <param name="server">The server's <see cref="ICloudHost.Name"/>.</param>
    public static string NonceFor(string server, string device) => $"{server}/{Hash(device)}";

    internal static bool AreSame(string? given, string? expected) => given is not null && !string.IsNullOrEmpty(expected)
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Hash(given)), Encoding.UTF8.GetBytes(Hash(expected)));
}
