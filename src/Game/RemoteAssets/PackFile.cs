using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>A pack is a flat zip file that holds only JSON files and drawings.</summary>
public static partial class PackFile
{
    public const long MaxSize = 16 << 20;
    public const long MaxUnpackedSize = 64 << 20;
    private const int MaxFiles = 500;

    /// <summary>Makes a pack. The same files always give the same bytes, so a room without changes isn't downloaded again.</summary>
    public static byte[] Make(IEnumerable<(string Name, byte[] Content)> files)
    {
        using var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (name, content) in files.OrderBy(file => file.Name, StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(name);
                entry.LastWriteTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(content);
            }
        return bytes.ToArray();
    }

    /// <summary>
    /// Writes a pack to the published folder, and then updates the folder's list. A pack that has changed gets the next version.
    /// </summary>
    public static AreaUpdateInfo Publish(AssetFiles folder, string name, byte[] zip)
    {
        var list = AreaCurrentGameVersion.Parse(folder.ReadIfThere(AreaCurrentGameVersion.FileName)) ?? new([]);
        var before = list.GetAreaVersionInfo(name);
        var hash = HashOf(zip);
        var lastVersion = before?.VersionInfo ?? 0;
        var version = before?.Sha256 == hash ? lastVersion : lastVersion + 1;
        var pack = new AreaUpdateInfo(name, version, zip.Length, hash);
        folder.Replace(name, zip);
        folder.Replace(AreaCurrentGameVersion.FileName, list.With(pack).ToBytes());
        return pack;
    }

    /// <exception cref="InvalidDataException">The bytes aren't the listed pack, or contain something that isn't allowed.</exception>
    public static void Unpack(byte[] bytes, AreaUpdateInfo listed, AssetFiles into)
    {
        if (bytes.Length != listed.Size || HashOf(bytes) != listed.Sha256) throw new InvalidDataException("It is not the listed file.");
        using var zip = new ZipArchive(new MemoryStream(bytes));
        // A forged file can claim any length, so the sum must not overflow, and a negative length counts as a huge one.
        if (zip.Entries.Count > MaxFiles || zip.Entries.Sum(entry => (double)(ulong)entry.Length) > MaxUnpackedSize)
            throw new InvalidDataException("It holds too much.");
        foreach (var entry in zip.Entries)
        {
            if (!PlainName().IsMatch(entry.FullName)) throw new InvalidDataException("It holds a file whose name is not allowed.");
            var content = new byte[entry.Length];
            using var stream = entry.Open();
            if (stream.ReadAtLeast(content, content.Length, throwOnEndOfStream: false) < content.Length)
                throw new InvalidDataException($"{entry.Name} is cut off.");
            if (entry.Name.EndsWith(".svg", StringComparison.Ordinal) && !PlainDrawing.Is(content))
                throw new InvalidDataException($"{entry.Name} is no plain drawing.");
            into.Replace(entry.Name, content);
        }
    }

    private static string HashOf(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));

    [GeneratedRegex(@"^[A-Za-z0-9_]{1,60}(\.[A-Za-z0-9_]{1,60})?\.(json|svg)\z")]
    private static partial Regex PlainName();
}
