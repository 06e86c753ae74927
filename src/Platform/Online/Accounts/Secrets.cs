using System.Security.Cryptography;
using System.Text;

namespace Dornapel.Platform.Online;

/// <summary>Keys and sessions are long and random, so a plain hash keeps them safe.</summary>
public static class Secrets
{
    public static string New() => RandomNumberGenerator.GetHexString(64, lowercase: true);

    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>
    /// What a provider writes into its token: who asks for it, and where. So no server can use at another what it is shown.
    /// </summary>
    /// <param name="server">Its address as the game was given it (<see cref="ICloudHost.Name"/>).</param>
    public static string NonceFor(string server, string device) => $"{server}/{Hash(device)}";

    internal static bool AreSame(string? given, string? right) => given is not null && !string.IsNullOrEmpty(right)
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Hash(given)), Encoding.UTF8.GetBytes(Hash(right)));
}
