using System.Security.Cryptography;
using System.Text;

namespace Dornapel.Game.PlayerData;

/// <summary>Encrypts the player's data, so that it can't be read or edited by simply opening the file.</summary>
public sealed class Cryptor(string key) : IDisposable
{
    private readonly Aes aes = MakeAes(key);

    public static string GetSha1Hash(string text) => Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(text)));

    public string Encrypt(string text) =>
        text == "" ? "" : Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7));

    /// <exception cref="FormatException">The text is not Base64.</exception>
    /// <exception cref="CryptographicException">The text was not encrypted with this key.</exception>
    public string Decrypt(string text) =>
        text == "" ? "" : Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(text), PaddingMode.PKCS7));

    public void Dispose() => aes.Dispose();

    private static Aes MakeAes(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
