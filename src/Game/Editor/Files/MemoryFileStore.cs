using System.Text;

namespace Dornapel.Game.Editor;

/// <summary>Keeps written files in memory only.</summary>
/// <param name="below">Provides the files that were not written here.</param>
public sealed class MemoryFileStore(IFileStore? below = null) : IFileStore
{
    private readonly Dictionary<string, byte[]> files = [];

    public string? Read(string name) => files.TryGetValue(name, out var bytes) ? Encoding.UTF8.GetString(bytes) : below?.Read(name);

    public void Write(string name, ReadOnlySpan<byte> content) => files[name] = content.ToArray();

    public IEnumerable<string> List(string folder) => files.Keys.Where(name => name.StartsWith(folder, StringComparison.Ordinal))
        .Select(name => name[folder.Length..]).Union(below?.List(folder) ?? []);

    // Folders exist only as prefixes of names.
    public void CreateFolder(string folder)
    {
    }

    public void Delete(string name) => files.Remove(name);

    public string PathOf(string name) => name;
}
